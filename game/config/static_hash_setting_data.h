// Tells which configuration files on this device are up to date. The server publishes a table with a hash of each
// file. The device has its own table, with the hashes of the files that it has downloaded. A file is downloaded again
// if the two hashes differ. Both tables are flat JSON objects: {"bots": "184467440737"}.
//
//   auto hashes = StaticHashSettingData::Instance();
//   bool hasTable = co_await hashes->Initialization(progress);
//   if (hasTable) co_await hashes->UploadSetting(make<BotsSettingData>());
#pragma once
#include "engine/core/json.h"
#include "game/config/download_progress.h"
#include "game/config/setting_data.h"

struct StaticHashSettingData : SettingData<StaticHashSettingData> {
  RECORD(StaticHashSettingData);

  Text FileName() const override { return "static_hash"; }

  // Downloads the server's table and reads the device's own. Returns false if the download fails. From now on, each
  // file that UploadSetting has made ready counts as a step of `progress`.
  Task<bool> Initialization(Ptr<DownloadProgress> progress);
  // Downloads a configuration file if it has changed, and loads it. Returns false if the file isn't available.
  Task<bool> UploadSetting(Ptr<ISettingData> setting);
  // Replaces some of the global settings by those of the file "ab_<name>". The server gives different players
  // different files, to find out which settings are better.
  Task<bool> OverrideSetting(Text name, Ptr<DownloadProgress> progress);

  uint64_t GetServerHash(std::string_view name) const;  // 0 if the server has no such file
  uint64_t GetFileHash(std::string_view name) const;    // 0 if the file was never downloaded
  void SetValue(const Text& name, uint64_t hash);       // changes the device's table; SaveToFile writes it
  void HashLoadFromFile();                              // reads the device's table
  void SaveToFile() const override;

 private:
  // The tasks are static and hold their object, because it may be replaced while they run.
  using Self = Ptr<StaticHashSettingData>;
  Self Shared() { return std::static_pointer_cast<StaticHashSettingData>(shared_from_this()); }
  static Task<bool> DownloadTable(Self self, Ptr<DownloadProgress> progress);
  static Task<bool> Upload(Self self, Ptr<ISettingData> setting);
  static Task<bool> Override(Self self, Ptr<DownloadProgress> progress, Text name);
  // Makes sure that the local file of `setting` is up to date. `nameInErrors` is only for the log.
  static Task<bool> UpdateFile(Self self, Ptr<ISettingData> setting, Text nameInErrors);

  TextTable _serverHash;
  TextTable _fileHash;
  Ptr<DownloadProgress> _downloadProgress;  // may be null
};
