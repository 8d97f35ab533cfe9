// Knows which configuration files are up to date: the server publishes a hash for each, the device remembers with which
// hash it fetched its own copy. Both tables are flat JSON objects from file name to a number written as text.
#pragma once
#include "engine/core/json.h"
#include "game/config/download_progress.h"
#include "game/config/setting_data.h"

struct StaticHashSettingData : SettingData<StaticHashSettingData> {
  RECORD(StaticHashSettingData);

  Text FileName() const override { return "static_hash"; }

  // Fetches the server's table; false when that fails.
  Task<bool> Initialization(Ptr<DownloadProgress> progress);
  // Puts one file in place, fetching it when it has changed, and loads it. False when it can't be had.
  Task<bool> UploadSetting(Ptr<ISettingData> setting);
  // Lays the variant "ab_" + name over the global settings.
  Task<bool> OverrideSetting(Text name, Ptr<DownloadProgress> progress);

  uint64_t GetServerHash(std::string_view name) const;  // 0: there is no such file
  uint64_t GetFileHash(std::string_view name) const;
  void SetValue(const Text& name, uint64_t hash);
  void HashLoadFromFile();
  void SaveToFile() const override;

 private:
  using Self = Ptr<StaticHashSettingData>;
  Self Shared() { return std::static_pointer_cast<StaticHashSettingData>(shared_from_this()); }
  static Task<bool> FetchIndex(Self self, Ptr<DownloadProgress> progress);
  static Task<bool> Upload(Self self, Ptr<ISettingData> setting);
  static Task<bool> Override(Self self, Ptr<DownloadProgress> progress, Text name);
  static Task<bool> PutInPlace(Self self, Ptr<ISettingData> setting, Text nameInErrors);

  TextTable _serverHash;
  TextTable _fileHash;
  Ptr<DownloadProgress> _downloadProgress;  // every file counts as a step on it
};
