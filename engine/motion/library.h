// Records in built-in or downloaded files, read once and shared. A broken file counts as missing; the log says why.
#pragma once
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

// Reads the file and lets the record complete itself; throws BadData, which names the file.
template <class T>
Ptr<const T> loadRecord(const Text& path) {
  Text file = anyResourceFile(path, ".json");
  if (file.empty()) throw BadData("there is no " + path);
  try {
    auto record = make<T>();
    readData(readFile(file), *record, UnknownMembers::refused);
    record->complete(path);
    return record;
  } catch (const BadData& problem) {
    throw BadData(path + ".json: " + problem.what());
  }
}

template <class T>
Ptr<const T> findRecord(const Text& path) {
  struct Known {
    Ptr<const T> record;
    unsigned version = 0;              // of the resources when it was read
    bool isBuiltIn = false;
  };
  static Map<Text, Known> all;
  if (path.empty()) return nullptr;
  auto& known = all[path];
  if (known.isBuiltIn || known.version == resourceVersion()) return known.record;
  bool isNew = !std::exchange(known.version, resourceVersion());
  known.isBuiltIn = !resourceFile(path, ".json").empty();
  try {
    known.record = loadRecord<T>(path);
  } catch (const BadData& problem) {
    if (isNew) logError(problem.what());
  }
  return known.record;
}
