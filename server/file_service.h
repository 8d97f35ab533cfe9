// The files that the client fetches: configuration, languages, downloadable content.
#pragma once
#include "engine/core/base.h"

class FileService {
 public:
  explicit FileService(const Text& content) : content_(content) {}

  // The file that a path like "…/static/global.json" ends with; none when there is no such file.
  std::optional<Text> find(std::string_view path) const;
  // "/static/global.json" of such a path; empty for any other.
  static std::string_view filePart(std::string_view path);

 private:
  std::optional<Text> contentFile(const Text& name) const;
  std::optional<Text> staticFile(const Text& name) const;
  std::optional<Text> localeFile(const Text& name) const;
  std::optional<Text> languageTable(const Text& language) const;

  Text content_;
};

// A file's version: equal for equal contents, never 0.
uint64_t contentHash(std::string_view content);

// A language for tests, made from the English table: longer words, accents, letters of other scripts.
Text pseudoLocalized(std::string_view english);
