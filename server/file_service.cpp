#include "server/file_service.h"

#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "server/catalogue.h"

namespace {
constexpr std::string_view folders[] = {"/static/", "/locale/", "/download/"};
constexpr std::string_view jsonEnding = ".json";
constexpr std::string_view hashEnding = "-hash.json";
constexpr std::string_view tableEnding = "-locale.json";
constexpr std::string_view bundleEnding = ".bundle";

std::optional<Text> readIfExists(const Text& path) {
  if (!fileExists(path)) return {};
  return readFile(path);
}

// Lists the hash of each JSON file in the folder. The client compares these hashes with those of its own files,
// and downloads only the files that have changed.
Text hashesOf(const Text& folder) {
  TextTable hashes;
  for (const auto& file : filesIn(folder)) {
    if (!file.ends_with(jsonEnding)) continue;
    Text fileName = file.substr(0, file.size() - jsonEnding.size());
    hashes.emplace_back(fileName, std::to_string(contentHash(readFile(folder + "/" + file))));
  }
  return writeTable(hashes);
}
}  // namespace

// Calculates the hash FNV-1a.
uint64_t contentHash(std::string_view content) {
  uint64_t hash = 0xcbf29ce484222325;
  for (unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
  return hash ? hash : 1;
}

std::string_view FileService::filePart(std::string_view path) {
  for (auto folder : folders) {
    auto start = path.find(folder);
    if (start != path.npos) return path.substr(start);
  }
  return {};
}

std::optional<Text> FileService::find(std::string_view filePart) const {
  auto path = filePart.substr(1);          // "static/global.json"
  if (!isSafePath(path)) return {};

  auto folder = takePart(path, '/');       // "static"; only "global.json" is left in `path`
  Text name(path);
  if (folder == "static") return staticFile(name);
  if (folder == "locale") return localeFile(name);
  return contentFile(name);                // the only other folder is "download"
}

std::optional<Text> FileService::contentFile(const Text& name) const {
  auto folder = folder_ + "/download";
  if (name == "catalogue.json") return catalogueOf(folder);
  if (!name.ends_with(bundleEnding)) return {};

  Text bundleFolder = name.substr(0, name.size() - bundleEnding.size());
  auto bundle = bundleOf(folder + "/" + bundleFolder);
  if (bundle.empty()) return {};           // the folder doesn't exist
  return bundle;
}

std::optional<Text> FileService::staticFile(const Text& name) const {
  auto folder = folder_ + "/static";
  if (name == "static_hash.json") return hashesOf(folder);
  if (!name.ends_with(jsonEnding)) return {};
  return readIfExists(folder + "/" + name);
}

// There are two files for each language: "English-locale.json" has the texts, and "English-hash.json" has their
// hash.
std::optional<Text> FileService::localeFile(const Text& name) const {
  if (name.ends_with(tableEnding)) return languageTable(name.substr(0, name.size() - tableEnding.size()));
  if (!name.ends_with(hashEnding)) return {};

  auto table = languageTable(name.substr(0, name.size() - hashEnding.size()));
  if (!table) return {};
  return fmt::format(R"({{"locale":{}}})", contentHash(*table));
}

std::optional<Text> FileService::languageTable(const Text& language) const {
  auto file = readIfExists(folder_ + "/locale/" + language + Text(tableEnding));
  if (!file && language == "Harbourish") return testLanguageTable();
  return file;
}

// Makes the texts of the test language from the English ones. This language has no file.
std::optional<Text> FileService::testLanguageTable() const {
  auto english = languageTable("English");
  auto table = english ? readTable(*english) : std::nullopt;
  if (!table) return {};

  for (auto& [key, text] : *table) {
    // The settings show this text as the name of the language. It must be the name in the list of languages.
    bool isLanguageName = key == "Popup.Setting.language_now";
    text = isLanguageName ? "Pirate" : pseudoLocalized(text);
  }
  return writeTable(*table);
}
