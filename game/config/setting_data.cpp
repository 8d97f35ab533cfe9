#include "game/config/setting_data.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "game/core/const.h"
#include "game/net/network_controller.h"

namespace {
constexpr int retryUploadCount = 3;
constexpr double delayUploadSecond = 2;
}  // namespace

Text ISettingData::LoadFilePath() const { return Const::SERVER_URL() + Folder() + FileName() + ".json"; }
Text ISettingData::LocalFilePath() const { return dataFile(FileName() + ".json"); }
bool ISettingData::IsFileExists() const { return fileExists(LocalFilePath()); }
Text ISettingData::ReadFile() const { return readFile(LocalFilePath()); }

// A name that could leave the data folder names no file, neither here nor on the server. What arrives takes the file's
// place only when it can be read: a provider's notice or a broken upload arrives with a good status, too.
Task<bool> ISettingData::UploadFile() const {
  return [](this auto, std::shared_ptr<const ISettingData> setting, Text name, Text address, Text path) -> Task<bool> {
    if (path.empty()) co_return false;
    auto arrived = path + ".new";
    for (int attempt = 0; attempt < retryUploadCount; ++attempt) {
      bool hasArrived = co_await NetworkController::Upload(address, arrived);
      if (hasArrived && setting->CanRead(readFile(arrived)) && moveFile(arrived, path)) {
        logInfo("upload ready: " + name);
        co_return true;
      }
      co_await seconds(delayUploadSecond);
    }
    removePath(arrived);
    co_return false;
  }(shared_from_this(), FileName(), LoadFilePath(), LocalFilePath());
}

bool ISettingData::Read(const Text& name, const Text& json, void* record, const Type& type) {
  if (json.empty()) return false;
  try {
    readData(json, record, type);
    return true;
  } catch (const BadData& problem) {
    logError(name + ".json: " + problem.what());
    return readAnswer(json, record, type);
  }
}

bool ISettingData::IsOfKind(const Text& json, const Type& type) { return hasMemberOf(json, type); }

Task<Text> ISettingData::Request(Text address) {
  co_return co_await NetworkController::Request(address, std::nullopt, false);
}

// Many small changes come in a row that leave the content as it is.
void ISettingData::Write(const void* record, const Type& type) const {
  auto path = LocalFilePath();
  auto json = writeJson(record, type);
  if (!path.empty() && readFile(path) != json) writeFile(path, json);
}
