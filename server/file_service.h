// Finds the files that the client downloads: configuration, languages and content. Their addresses end with a
// path such as "/static/global.json".
#pragma once
#include "engine/core/base.h"

class FileService {
 public:
  explicit FileService(const Text& content) : content_(content) {}

  // Returns the part of the path from "/static/", "/locale/" or "/download/" on. For other paths this is empty.
  static std::string_view filePart(std::string_view path);
  // Returns the file to which such a part leads, or nothing if there is none. Some files, such as the lists of
  // hashes, aren't on the disk, but are made from other files.
  std::optional<Text> find(std::string_view filePart) const;

 private:
  std::optional<Text> contentFile(const Text& name) const;
  std::optional<Text> staticFile(const Text& name) const;
  std::optional<Text> localeFile(const Text& name) const;
  std::optional<Text> languageTable(const Text& language) const;
  std::optional<Text> testLanguageTable() const;

  Text content_;
};

// Returns the version of a file. Equal contents have equal versions. The result is never 0.
uint64_t contentHash(std::string_view content);

// Changes an English text as the test language "Harbourish" does, to show whether all screens take their texts
// from the table and have room for other languages. The result has longer words, accents and letters of other
// scripts.
Text pseudoLocalized(std::string_view english);
