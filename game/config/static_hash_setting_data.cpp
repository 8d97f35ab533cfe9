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
void StaticHashSettingData::SaveToFile() const { writeFile(LocalFilePath(), writeTable(_fileHash)); }

Task<bool> StaticHashSettingData::Initialization(Ptr<DownloadProgress> progress) { return fetchIndex(self(), progress); }
Task<bool> StaticHashSettingData::UploadSetting(Ptr<ISettingData> setting) { return upload(self(), setting); }
Task<bool> StaticHashSettingData::OverrideSetting(Text name, Ptr<DownloadProgress> progress) { return override_(self(), progress, name); }

Task<bool> StaticHashSettingData::fetchIndex(Self self, Ptr<DownloadProgress> progress) {
  auto index = readTable(co_await Request(self->LoadFilePath()));
  self->_serverHash = index.value_or(TextTable());
  self->HashLoadFromFile();
  self->_downloadProgress = progress;
  co_return index.has_value();
}

Task<bool> StaticHashSettingData::upload(Self self, Ptr<ISettingData> setting) {
  auto progress = self->_downloadProgress;
  setting->IsLoaded = false;
  if (progress) progress->AddWait();
  setting->IsLoaded = co_await putInPlace(self, setting, setting->LoadFilePath());
  if (setting->IsLoaded) {
    if (progress) progress->SubWait();
    setting->LoadFromFile();
  }
  co_return setting->IsLoaded;
}

Task<bool> StaticHashSettingData::override_(Self self, Ptr<DownloadProgress> progress, Text name) {
  auto global = GlobalSettingData::Instance();
  global->OveradeFileName = "ab_" + name;
  self->_downloadProgress = progress;
  if (progress) progress->AddWait();
  if (!co_await putInPlace(self, global, global->FileName())) co_return false;
  if (progress) progress->SubWait();
  global->OverideFromFile();
  co_return true;
}

// The device's copy counts only with the server's hash, and only when it can be read.
Task<bool> StaticHashSettingData::putInPlace(Self self, Ptr<ISettingData> setting, Text nameInErrors) {
  auto name = setting->FileName();
  auto hash = self->GetServerHash(name);
  if (hash == 0) {
    logError("not fount hash: " + name);
    co_return false;
  }
  if (hash == self->GetFileHash(name) && setting->CanRead(setting->ReadFile())) co_return true;
  ++self->_running;
  bool hasArrived = co_await setting->UploadFile();
  --self->_running;
  if (hasArrived) self->SetValue(name, hash);
  else logError("not fount file: " + nameInErrors);
  if (self->_running == 0) self->SaveToFile();             // files that arrive together are noted together
  co_return hasArrived;
}
