#include "game/publisher/files/file_system.h"

#include <algorithm>
#include <filesystem>

#include <pugixml.hpp>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "game/publisher/files/paths.h"

namespace fs = std::filesystem;

namespace Pellion {
namespace {
void CheckFolder(const Text& folder, const Text& asGiven) {
  if (!fs::is_directory(folder)) throw DirectoryNotFound("Directory [" + asGiven + "] doesn't exist");
}

void CheckSearch(const Text& location, const Text& pattern) {
  if (trimmed(location).empty() || trimmed(pattern).empty())
    throw std::invalid_argument("Invalid arguments: location -> [" + location + "], pattern -> [" + pattern + "]");
  CheckFolder(Paths::Normalize(location), location);
}

// Without a closing separator.
fs::path FullPath(const Text& location) {
  return (fs::absolute(Paths::Normalize(location)) / "").lexically_normal().parent_path();
}

// How many bytes the letter takes that begins there, in any script.
size_t LetterSize(std::string_view text, size_t at) {
  size_t end = at + 1;
  while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
  return end - at;
}

bool Matches(std::string_view name, std::string_view pattern) {
  auto star = pattern.npos;
  size_t at = 0, next = 0, starEnd = 0;
  while (at < name.size()) {
    char wanted = next < pattern.size() ? pattern[next] : '\0';
    if (wanted == '*') {
      star = next++;
      starEnd = at;
    } else if (wanted == '?' || wanted == name[at]) {
      at += wanted == '?' ? LetterSize(name, at) : 1;
      ++next;
    } else if (star != pattern.npos) {       // the last "*" takes one more
      next = star + 1;
      at = ++starEnd;
    } else {
      return false;
    }
  }
  return pattern.find_first_not_of('*', next) == pattern.npos;
}

std::optional<fs::path> FirstMatch(const fs::path& folder, const Text& pattern, bool isDirectory) {
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_directory() == isDirectory && Matches(entry.path().filename().string(), pattern)) return entry;
  return {};
}

Found FindUpwards(Found (*find)(const Text&, const Text&), const Text& location, const Text& pattern, unsigned levels,
                  const Text& miss) {
  CheckSearch(location, pattern);
  if (levels == 0) throw std::out_of_range("Search upwards level must be greater than zero");
  for (auto folder = FullPath(location);; folder = folder.parent_path()) {
    if (auto found = find(folder, pattern); found.IsSuccess) return found;
    if (levels-- == 0 || folder == folder.root_path()) return Found::Failure(miss);
  }
}
}  // namespace

Found Directories::Find(const Text& location, const Text& pattern) {
  CheckSearch(location, pattern);
  try {
    auto match = FirstMatch(FullPath(location), pattern, true);
    return match ? Found{match->parent_path()} : Found::Failure("Directory not found at [" + location + "]");
  } catch (const fs::filesystem_error& error) {
    if (error.code() == std::errc::permission_denied) return Found::Failure("UnauthorizedAccessException");
    if (error.code() == std::errc::filename_too_long) return Found::Failure("PathTooLongException");
    throw;
  }
}

Found Directories::Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel) {
  auto miss = fmt::format("Directory not found at [{}] and within [{}] steps upwards", location, searchUpwardsLevel);
  return FindUpwards(Find, location, pattern, searchUpwardsLevel, miss);
}

void Directories::Copy(const Text& source, const Text& target) {
  CheckFolder(Paths::Normalize(source), source);
  auto from = fs::canonical(FullPath(source));
  auto to = fs::weakly_canonical(FullPath(target));
  if (std::ranges::mismatch(from, to).in1 == from.end())
    throw std::invalid_argument("[" + target + "] lies inside [" + source + "]");
  if (fs::is_directory(to)) fs::remove(to);
  fs::create_directories(to);
  fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::copy_symlinks);
}

bool Directories::IsEmpty(const Text& path) { return fs::is_directory(path) && fs::is_empty(path); }

bool Directories::IsEmpty(const Text& path, const List<Text>& excludeFileExtensions) {
  CheckFolder(path, path);
  return std::ranges::all_of(fs::recursive_directory_iterator(path), [&](const fs::directory_entry& entry) {
    auto name = lowered(entry.path().filename().string());
    return entry.is_directory() ||
           std::ranges::any_of(excludeFileExtensions, [&](const Text& end) { return name.ends_with(lowered(end)); });
  });
}

void Directories::Delete(const Text& path) {
  if (fs::is_directory(path)) fs::remove_all(path);
}

void Directories::DeleteIfEmpty(const Text& path) {
  if (IsEmpty(path)) Delete(path);
}

void Directories::DeleteIfEmpty(const List<Text>& paths) {
  for (const auto& path : paths) DeleteIfEmpty(path);
}

void Directories::Create(const Text& path) { fs::create_directories(path); }

void Directories::Create(const List<Text>& paths) {
  for (const auto& path : paths) Create(path);
}

Found Files::Find(const Text& location, const Text& pattern) {
  CheckSearch(location, pattern);
  auto match = FirstMatch(Paths::Normalize(location), pattern, false);
  return match ? Found{*match} : Found::Failure("File [" + pattern + "] not found within at path [" + location + "]");
}

Found Files::Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel) {
  auto miss = fmt::format("File [{}] not found within at path [{}] with upwards depth of [{}]", pattern, location,
                          searchUpwardsLevel);
  return FindUpwards(Find, location, pattern, searchUpwardsLevel, miss);
}

Found Files::FindInAssets(const Text& fileName) { return Find(contentFolder(), fileName); }
Found Files::FindInPlugins(const Text& fileName) { return Find(Paths::Combine(contentFolder(), "Plugins"), fileName); }

void Files::ReplaceAllText(const Text& path, const Text& text) {
  auto folder = Paths::GetDirectoryName(path);
  if (!folder) throw std::logic_error("A root is no file");
  Directories::Create(*folder);
  if (Paths::GetFileName(path).empty()) throw std::invalid_argument("File name is null or empty. Path: " + path);
  WriteAllText(path, text);
}

void Files::ReplaceAllText(const Text& directoryPath, const Text& filename, const Text& text) {
  ReplaceAllText(Paths::Combine(directoryPath, filename), text);
}

void Files::WriteAllText(const Text& path, const Text& text) {
  auto folder = fs::absolute(Paths::Normalize(path)).parent_path();
  CheckFolder(folder, folder);
  if (!writeFile(Paths::Normalize(path), text, FileRights::usual)) throw std::runtime_error("Could not write " + path);
}

Ptr<pugi::xml_document> Xml::GetOrCreate(const Text& filePath) {
  if (!fileExists(filePath)) return Create(filePath);
  auto document = make<pugi::xml_document>();
  auto read = document->load_file(filePath.c_str(), pugi::parse_full);
  if (!read) throw std::runtime_error(filePath + ": " + read.description());
  // Its texts are UTF-8 now, and are saved as that.
  if (auto encoding = document->first_child().attribute("encoding"); encoding && read.encoding != pugi::encoding_utf8)
    encoding = "UTF-8";
  return document;
}

Ptr<pugi::xml_document> Xml::Create(const Text& filePath) {
  fs::path path(filePath);
  if (!path.has_relative_path()) throw DirectoryNotFound(filePath);
  if (path.has_parent_path()) Directories::Create(path.parent_path());
  return make<pugi::xml_document>();
}
}  // namespace Pellion
