#include "game/config/static_hash_setting_data.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(StaticHashSettingData);

namespace {
// Returns the hash of a file, or 0 if the table doesn't contain the file.
uint64_t HashIn(const TextTable& table, std::string_view name) {
  auto found = std::find_if(table.begin(), table.end(), [&](const auto& entry) { return entry.first == name; });
  return found == table.end() ? 0 : StringExtensions::ToUlong(found->second);
}
}  // namespace

uint64_t StaticHashSettingData::GetServerHash(std::string_view name) const { return HashIn(_serverHash, name); }
uint64_t StaticHashSettingData::GetFileHash(std::string_view name) const { return HashIn(_fileHash, name); }

void StaticHashSettingData::SetValue(const Text& name, uint64_t hash) {
  std::erase_if(_fileHash, [&](const auto& entry) { return entry.first == name; });
  _fileHash.emplace_back(name, std::to_string(hash));
}

// Saves the hash of a downloaded file, so that the next start doesn't download the file again.
void StaticHashSettingData::RememberDownload(const Text& name, uint64_t hash) {
  SetValue(name, hash);
  SaveToFile();
}

void StaticHashSettingData::HashLoadFromFile() { _fileHash = readTable(ReadFile()).value_or(TextTable()); }

void StaticHashSettingData::SaveToFile() const {
  NewFile file(LocalFilePath());
  bool isWritten = file.write(writeTable(_fileHash));

  // Don't wait until the disk has written the table, because this function runs after each downloaded file. If a
  // power cut damages the table, the files are simply downloaded again.
  if (isWritten) file.finish(/*waitsForDisk=*/false);  // only now, the new table replaces the old one
}

Task<bool> StaticHashSettingData::Initialization(Ptr<DownloadProgress> progress) {
  return DownloadTable(Shared(), progress);
}
Task<bool> StaticHashSettingData::UploadSetting(Ptr<ISettingData> setting) { return LoadSetting(Shared(), setting); }
Task<bool> StaticHashSettingData::OverrideSetting(Text name, Ptr<DownloadProgress> progress) {
  return Override(Shared(), progress, name);
}

// Downloads the server's table of hashes, and reads the table of this device.
Task<bool> StaticHashSettingData::DownloadTable(Self self, Ptr<DownloadProgress> progress) {
  Text json = co_await Request(self->LoadFilePath());
  auto table = readTable(json);
  self->_serverHash = table.value_or(TextTable());
  self->HashLoadFromFile();
  self->_downloadProgress = progress;
  co_return table.has_value();
}

// Loads the file of `setting`. Downloads it first if the server has a different version. Returns false if the
// download fails.
Task<bool> StaticHashSettingData::LoadSetting(Self self, Ptr<ISettingData> setting) {
  // Remember which progress this file belongs to, because _downloadProgress may be replaced during the download.
  auto progress = self->_downloadProgress;
  setting->IsLoaded = false;
  bool isUpToDate = co_await UpdateFile(self, setting, /*nameInLog=*/setting->LoadFilePath());
  if (!isUpToDate) co_return false;

  setting->IsLoaded = true;
  ReportFinishedStep(progress);
  setting->LoadFromFile();
  co_return true;
}

// Replaces some of the global settings by those of the player's group in an A/B test, in which different groups of
// players get different settings. Downloads the file "ab_<name>" of this group first. `self` keeps this object alive
// during the download.
//
// If the download fails, returns false. The game then continues with the common settings. Their record keeps the
// file name of the group, but nothing reads this name any more.
Task<bool> StaticHashSettingData::Override(Self self, Ptr<DownloadProgress> progress, Text name) {
  auto global = GlobalSettingData::Instance();
  global->OveradeFileName = "ab_" + name;  // from now on, FileName() returns the name of this file

  self->_downloadProgress = progress;
  if (progress) progress->AddWait();

  bool isUpToDate = co_await UpdateFile(self, global, /*nameInLog=*/global->FileName());
  if (!isUpToDate) co_return false;

  ReportFinishedStep(progress);
  global->OverideFromFile();
  co_return true;
}

// Returns whether the device has the same version of the file as the server. Also checks that the file is
// readable, because it may have been damaged after its download.
bool StaticHashSettingData::IsUpToDate(const ISettingData& setting) const {
  auto name = setting.FileName();
  bool hasSameHash = GetServerHash(name) == GetFileHash(name);
  return hasSameHash && setting.CanRead(setting.ReadFile());
}

// Makes sure that the device has the server's version of a file. Returns false if the server doesn't have the file,
// or if the download fails. `nameInLog` is the file's address or its name. The two callers report a failed download
// in different words, so each of them passes its own.
Task<bool> StaticHashSettingData::UpdateFile(Self self, Ptr<ISettingData> setting, Text nameInLog) {
  auto name = setting->FileName();
  uint64_t serverHash = self->GetServerHash(name);
  if (serverHash == 0) {
    logError("not fount hash: " + name);
    co_return false;
  }

  if (self->IsUpToDate(*setting)) co_return true;

  bool hasArrived = co_await setting->UploadFile();  // downloads, in spite of its name
  if (!hasArrived) {
    logError("not fount file: " + nameInLog);
    co_return false;
  }

  self->RememberDownload(name, serverHash);
  co_return true;
}
