// Reads clips, controllers and particle effects from JSON files, built-in or downloaded.
// Each file is read once and shared.
//
//   Ptr<const AnimationClip> clip = findRecord<AnimationClip>("Clips/Fighter/strike");
//
// The record class needs a method `void complete(const Text& path)`. It is called after reading, and throws
// BadData if the content makes no sense.
#pragma once
#include "engine/core/json.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

// Reads a record from its file. Throws BadData, with the name of the file, if it is missing or broken.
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

// Returns the record, or null if its file is missing or broken. The log reports such a file once. A file that doesn't
// ship with the program is read again after each download, because it may be new or changed.
template <class T>
Ptr<const T> findRecord(const Text& path) {
  struct Entry {
    Ptr<const T> record;
    unsigned version = 0;  // the resourceVersion() when the file was read; 0: never
    bool isBuiltIn = false;
  };
  static Map<Text, Entry> entries;
  if (path.empty()) return nullptr;

  auto& entry = entries[path];
  bool isUpToDate = entry.isBuiltIn || entry.version == resourceVersion();
  if (isUpToDate) return entry.record;

  bool isFirstTry = entry.version == 0;
  entry.version = resourceVersion();
  entry.isBuiltIn = !resourceFile(path, ".json").empty();
  try {
    entry.record = loadRecord<T>(path);
  } catch (const BadData& problem) {
    if (isFirstTry) logError(problem.what());
  }
  return entry.record;
}
