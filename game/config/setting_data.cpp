#include "game/config/setting_data.h"

#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/net/http.h"
#include "game/core/const.h"

namespace {
constexpr int _retryUploadCount = 3;
constexpr double _delayUploadSecond = 2;
}  // namespace

Text ISettingData::LoadFilePath() const { return Const::SERVER_URL() + Folder() + FileName() + ".json"; }
Text ISettingData::LocalFilePath() const { return dataFile(FileName() + ".json"); }
bool ISettingData::IsFileExists() const { return fileExists(LocalFilePath()); }
Text ISettingData::ReadFile() const { return readFile(LocalFilePath()); }

// A name that could leave the data folder names no file, neither here nor on the server.
Task<bool> ISettingData::UploadFile() const {
  return [](this auto, std::shared_ptr<const ISettingData> door, Text name, Text address, Text path) -> Task<bool> {
    if (path.empty()) co_return false;
    for (int attempt = 0; attempt < _retryUploadCount; ++attempt) {
      auto answer = co_await http::get(address);
      if (answer.isGood() && door->CanRead(answer.body) && writeFile(path, answer.body)) {
        logInfo("upload ready: " + name);
        co_return true;
      }
      co_await seconds(_delayUploadSecond);
    }
    co_return false;
  }(shared_from_this(), FileName(), LoadFilePath(), LocalFilePath());
}

bool ISettingData::Read(const Text& json, void* record, const Type& type) {
  if (json.empty()) return false;
  try {
    readData(json, record, type);
    return true;
  } catch (const BadData&) {
    return false;
  }
}

Task<Text> ISettingData::Request(Text address) {
  auto answer = co_await http::get(address);
  co_return answer.isGood() ? answer.body : "";
}

// Many small changes come in a row that leave the content as it is.
void ISettingData::Write(const void* record, const Type& type) const {
  auto path = LocalFilePath();
  auto json = writeJson(record, type);
  if (!path.empty() && readFile(path) != json) writeFile(path, json);
}
