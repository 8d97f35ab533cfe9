#include "game/config/setting_data.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"

namespace {
constexpr int attemptsPerFile = 3;
constexpr double secondsAfterFailure = 2;

// Replaces the old file by the downloaded one. Returns false if the downloaded file isn't readable, for example
// because the mobile provider has sent an error page instead.
bool TryInstall(const ISettingData& setting, const Text& downloadedPath, const Text& path) {
  bool isReadable = setting.CanRead(readFile(downloadedPath));
  return isReadable && moveFile(downloadedPath, path);
}

// Downloads the file of `setting` from `address` to `path`, in up to three attempts. Don't call
// setting->FileName() here, because `setting` may get another file name during the download.
Task<bool> Download(std::shared_ptr<const ISettingData> setting, Text name, Text address, Text path) {
  bool isNameSafe = !path.empty();  // dataFile() returns no path for a name such as "../save"
  if (!isNameSafe) co_return false;

  Text downloadedPath = path + ".new";
  for (int attempt = 0; attempt < attemptsPerFile; ++attempt) {
    bool hasArrived = co_await NetworkController::Upload(address, downloadedPath);  // downloads, in spite of its name
    bool isInstalled = hasArrived && TryInstall(*setting, downloadedPath, path);
    if (isInstalled) {
      logInfo("upload ready: " + name);
      co_return true;
    }
    co_await seconds(secondsAfterFailure);  // also after the last attempt, because the caller may try again
  }

  removePath(downloadedPath);
  co_return false;
}
}  // namespace

Text ISettingData::LoadFilePath() const { return Const::SERVER_URL() + Folder() + FileName() + ".json"; }
Text ISettingData::LocalFilePath() const { return dataFile(FileName() + ".json"); }
bool ISettingData::IsFileExists() const { return fileExists(LocalFilePath()); }
Text ISettingData::ReadFile() const { return readFile(LocalFilePath()); }

Task<bool> ISettingData::UploadFile() const {
  return Download(shared_from_this(), FileName(), LoadFilePath(), LocalFilePath());
}

// Reads a record from JSON. Wrong values are skipped and logged. Returns false if the text is no JSON object.
bool ISettingData::Read(const Text& name, const Text& json, void* record, const Type& type) {
  if (json.empty()) return false;

  try {
    readData(json, record, type);
    return true;
  } catch (const BadData& problem) {
    // readData has stopped at the first wrong value. Read the text again with readAnswer, which skips wrong
    // values and reads all others.
    logError(name + ".json: " + problem.what());
    return readAnswer(json, record, type);
  }
}

bool ISettingData::IsOfKind(const Text& json, const Type& type) { return hasMemberOf(json, type); }

Task<Text> ISettingData::Request(Text address) {
  co_return co_await NetworkController::Request(address, /*postData=*/std::nullopt, /*isSilent=*/false);
}

// Writes the file only if its content has changed, because many callers save although nothing is different.
void ISettingData::Write(const void* record, const Type& type) const {
  auto path = LocalFilePath();
  bool isNameSafe = !path.empty();  // dataFile() returns no path for a name such as "../save"
  if (!isNameSafe) return;

  auto json = writeJson(record, type);
  bool hasChanged = readFile(path) != json;
  if (hasChanged) writeFile(path, json);
}
