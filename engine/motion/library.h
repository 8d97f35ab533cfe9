// Records in files below content/builtin, read once and shared. A broken file counts as missing; the log says why.
#pragma once
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

// Reads the file and lets the record complete itself; throws BadData, which names the file.
template <class T>
Ptr<const T> loadRecord(const Text& path) {
  Text file = resourceFile(path, ".json");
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
  static Map<Text, Ptr<const T>> known;
  if (path.empty()) return nullptr;
  auto [place, isNew] = known.try_emplace(path);
  if (!isNew) return place->second;
  try {
    place->second = loadRecord<T>(path);
  } catch (const BadData& problem) {
    logError(problem.what());
  }
  return place->second;
}
