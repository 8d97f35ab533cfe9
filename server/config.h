// The balance that the client reads, too: a configuration file of content/static.
#pragma once
#include "engine/core/json.h"
#include "engine/files/files.h"

template <class T>
T configOf(const Text& content) {
  T config;
  readData(readFile(content + "/static/" + config.FileName() + ".json"), config);
  config.OnLoaded();
  return config;
}
