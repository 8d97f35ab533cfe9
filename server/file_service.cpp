#include "server/file_service.h"

#include "engine/core/json.h"
#include "engine/files/files.h"
#include "server/catalogue.h"

namespace {
constexpr std::string_view folders[] = {"/static/", "/locale/", "/download/"};
constexpr std::string_view ending = ".json";
constexpr std::string_view hashEnding = "-hash.json";
constexpr std::string_view tableEnding = "-locale.json";
constexpr std::string_view bundleEnding = ".bundle";

std::optional<Text> existing(const Text& path) {
  if (!fileExists(path)) return {};
  return readFile(path);
}
}  // namespace

uint64_t contentHash(std::string_view content) {
  uint64_t hash = 0xcbf29ce484222325;
  for (unsigned char byte : content) hash = (hash ^ byte) * 0x100000001b3;
  return hash ? hash : 1;
}

std::string_view FileService::filePart(std::string_view path) {
  for (auto folder : folders)
    if (auto place = path.find(folder); place != path.npos) return path.substr(place);
  return {};
}

std::optional<Text> FileService::find(std::string_view path) const {
  auto part = filePart(path);
  if (part.empty() || !isSafePath(part.substr(1))) return {};
  auto slash = part.find('/', 1);
  auto folder = part.substr(1, slash - 1);
  Text name(part.substr(slash + 1));
  if (folder == "static") return staticFile(name);
  if (folder == "locale") return localeFile(name);
  return contentFile(name);
}

std::optional<Text> FileService::contentFile(const Text& name) const {
  auto folder = content_ + "/download";
  if (name == "catalogue.json") return catalogueOf(folder);
  if (!name.ends_with(bundleEnding)) return {};
  auto bundle = bundleOf(folder + "/" + name.substr(0, name.size() - bundleEnding.size()));
  return bundle.empty() ? std::nullopt : std::optional(bundle);
}

std::optional<Text> FileService::staticFile(const Text& name) const {
  auto folder = content_ + "/static/";
  if (name != "static_hash.json") return name.ends_with(ending) ? existing(folder + name) : std::nullopt;
  TextTable hashes;
  for (const auto& file : filesIn(folder))
    if (file.ends_with(ending))
      hashes.emplace_back(file.substr(0, file.size() - ending.size()),
                          std::to_string(contentHash(readFile(folder + file))));
  return writeTable(hashes);
}

std::optional<Text> FileService::localeFile(const Text& name) const {
  if (name.ends_with(tableEnding)) return languageTable(name.substr(0, name.size() - tableEnding.size()));
  if (!name.ends_with(hashEnding)) return {};
  auto table = languageTable(name.substr(0, name.size() - hashEnding.size()));
  if (!table) return {};
  return fmt::format(R"({{"locale":{}}})", contentHash(*table));
}

std::optional<Text> FileService::languageTable(const Text& language) const {
  if (auto table = existing(content_ + "/locale/" + language + Text(tableEnding))) return table;
  if (language != "Harbourish") return {};
  auto english = languageTable("English");
  auto table = english ? readTable(*english) : std::nullopt;
  if (!table) return {};
  for (auto& [key, text] : *table) text = pseudoLocalized(text);
  return writeTable(*table);
}
