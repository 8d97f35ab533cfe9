// Downloads configuration files, but only if they have changed. The server has a table with the hash of each
// file, and the device has a table with the hashes of the files that it has downloaded. If the two hashes of a
// file differ, the file is downloaded again. A table looks like this: {"bots": "184467440737"}.
//
//   auto hashes = StaticHashSettingData::Instance();
//   bool hasTable = co_await hashes->Initialization(progress);
//   if (hasTable) co_await hashes->UploadSetting(make<BotsSettingData>());  // downloads, in spite of its name
#pragma once
#include "engine/core/json.h"
#include "game/config/download_progress.h"
#include "game/config/setting_data.h"

struct StaticHashSettingData : SettingData<StaticHashSettingData> {
  RECORD(StaticHashSettingData);

  Text FileName() const override { return "static_hash"; }

  // Downloads the server's table of hashes, and reads the device's table. Returns false if the download fails.
  // After this call, UploadSetting reports each loaded file to `progress`.
  Task<bool> Initialization(Ptr<DownloadProgress> progress);
  // Loads a configuration file into the game. Downloads the file first if it has changed on the server. Returns
  // false if that fails. In this name, "upload" means the way from the server to the device.
  Task<bool> UploadSetting(Ptr<ISettingData> setting);
  // Loads the file "ab_<name>", which replaces some of the global settings. This is for A/B tests: different
  // groups of players get different files.
  Task<bool> OverrideSetting(Text name, Ptr<DownloadProgress> progress);

  uint64_t GetServerHash(std::string_view name) const;  // 0 if the server has no such file
  uint64_t GetFileHash(std::string_view name) const;    // 0 if the file was never downloaded

 private:
  // The device's table.
  void HashLoadFromFile();
  void SetValue(const Text& name, uint64_t hash);       // SaveToFile writes the change
  void RememberDownload(const Text& name, uint64_t hash);
  void SaveToFile() const override;

  // These tasks do the work of the public functions. Instance() may be replaced while they run, so they hold a
  // shared pointer `self` to their object.
  using Self = Ptr<StaticHashSettingData>;
  static Task<bool> DownloadTable(Self self, Ptr<DownloadProgress> progress);
  static Task<bool> LoadSetting(Self self, Ptr<ISettingData> setting);
  static Task<bool> Override(Self self, Ptr<DownloadProgress> progress, Text name);
  static Task<bool> UpdateFile(Self self, Ptr<ISettingData> setting, Text nameInLog);
  bool IsUpToDate(const ISettingData& setting) const;

  TextTable _serverHash;  // the server's table, as pairs of a file name and a hash
  TextTable _fileHash;    // the device's table
  Ptr<DownloadProgress> _downloadProgress;  // may be null
};
