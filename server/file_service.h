// Finds the files that the client downloads: configuration, languages and content.
//
//   auto part = FileService::filePart("/SESSION/static/global.json");        // "/static/global.json"
//   auto file = files.find(part);
#pragma once
#include "engine/core/base.h"

class FileService {
 public:
  // `folder` is the path of the project's folder `content`.
  explicit FileService(const Text& folder) : folder_(folder) {}

  // Returns the part of a request's path that begins with "/static/", "/locale/" or "/download/". If the path has
  // none of these folders, the client doesn't ask for a file, and the result is empty.
  static std::string_view filePart(std::string_view path);
  // Returns the contents of the file, or nothing if it doesn't exist. Some files, such as the lists of hashes,
  // aren't on the disk, but are made from other files.
  std::optional<Text> find(std::string_view filePart) const;

 private:
  std::optional<Text> contentFile(const Text& name) const;
  std::optional<Text> staticFile(const Text& name) const;
  std::optional<Text> localeFile(const Text& name) const;
  std::optional<Text> languageTable(const Text& language) const;
  std::optional<Text> testLanguageTable() const;

  Text folder_;
};

// Returns the hash of a file, which the client uses as the file's version. The result is never 0.
uint64_t contentHash(std::string_view content);

// Translates an English text into the test language "Harbourish". Its texts have longer words, accents and letters
// of other scripts. So one can see which screens have no room for other languages, or don't take their texts from
// the language file.
Text pseudoLocalized(std::string_view english);
