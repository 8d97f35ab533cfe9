#include "game/config/static_hash_setting_data.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/files/files.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/string_extensions.h"

DESCRIBE(StaticHashSettingData);

namespace {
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

void StaticHashSettingData::HashLoadFromFile() { _fileHash = readTable(ReadFile()).value_or(TextTable()); }

// Lost with the power, it only costs a download: the start needn't wait for the disk after every file.
void StaticHashSettingData::SaveToFile() const {
  NewFile file(LocalFilePath());
  if (file.write(writeTable(_fileHash))) file.finish(false);
}

Task<bool> StaticHashSettingData::Initialization(Ptr<DownloadProgress> progress) {
  return FetchIndex(Shared(), progress);
}
Task<bool> StaticHashSettingData::UploadSetting(Ptr<ISettingData> setting) { return Upload(Shared(), setting); }
Task<bool> StaticHashSettingData::OverrideSetting(Text name, Ptr<DownloadProgress> progress) {
  return Override(Shared(), progress, name);
}

Task<bool> StaticHashSettingData::FetchIndex(Self self, Ptr<DownloadProgress> progress) {
  auto index = readTable(co_await Request(self->LoadFilePath()));
  self->_serverHash = index.value_or(TextTable());
  self->HashLoadFromFile();
  self->_downloadProgress = progress;
  co_return index.has_value();
}

Task<bool> StaticHashSettingData::Upload(Self self, Ptr<ISettingData> setting) {
  auto progress = self->_downloadProgress;
  setting->IsLoaded = false;
  setting->IsLoaded = co_await PutInPlace(self, setting, setting->LoadFilePath());
  if (setting->IsLoaded) {
    if (progress) progress->SubWait();
    setting->LoadFromFile();
  }
  co_return setting->IsLoaded;
}

Task<bool> StaticHashSettingData::Override(Self self, Ptr<DownloadProgress> progress, Text name) {
  auto global = GlobalSettingData::Instance();
  global->OveradeFileName = "ab_" + name;
  self->_downloadProgress = progress;
  if (progress) progress->AddWait();
  if (!co_await PutInPlace(self, global, global->FileName())) co_return false;
  if (progress) progress->SubWait();
  global->OverideFromFile();
  co_return true;
}

// The device's copy counts only with the server's hash, and only when it can be read.
Task<bool> StaticHashSettingData::PutInPlace(Self self, Ptr<ISettingData> setting, Text nameInErrors) {
  auto name = setting->FileName();
  auto hash = self->GetServerHash(name);
  if (hash == 0) {
    logError("not fount hash: " + name);
    co_return false;
  }
  if (hash == self->GetFileHash(name) && setting->CanRead(setting->ReadFile())) co_return true;
  if (!co_await setting->UploadFile()) {
    logError("not fount file: " + nameInErrors);
    co_return false;
  }
  self->SetValue(name, hash);
  self->SaveToFile();
  co_return true;
}
