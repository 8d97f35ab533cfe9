// Returns a configuration file of content/static, which the client uses, too. Each file is read only once:
//
//   const auto& chests = config<ChestsSettingData>();
#pragma once
#include "engine/core/json.h"
#include "engine/files/files.h"

template <class T>
const T& config() {
  static const T file = [] {
    T read;
    readData(readFile(contentFolder() + "/static/" + read.FileName() + ".json"), read);
    if constexpr (requires { read.OnLoaded(); }) read.OnLoaded();
    return read;
  }();
  return file;
}
