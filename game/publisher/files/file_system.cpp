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
// The error messages for a search that the operating system refuses. They never change, so callers can use them
// to tell the reasons apart.
constexpr const char* accessDenied = "UnauthorizedAccessException";
constexpr const char* pathTooLong = "PathTooLongException";

// Throws an exception if the folder doesn't exist. Its message calls the folder `nameInMessage`, which is the path
// as the caller has written it.
void CheckFolder(const Text& folder, const Text& nameInMessage) {
  if (!fs::is_directory(folder)) throw DirectoryNotFound("Directory [" + nameInMessage + "] doesn't exist");
}

void CheckFolder(const Text& folder) { CheckFolder(folder, /*nameInMessage=*/folder); }

void CheckSearch(const Text& location, const Text& pattern) {
  bool isIncomplete = trimmed(location).empty() || trimmed(pattern).empty();
  if (isIncomplete)
    throw std::invalid_argument("Invalid arguments: location -> [" + location + "], pattern -> [" + pattern + "]");

  CheckFolder(Paths::Normalize(location), /*nameInMessage=*/location);
}

// Returns the absolute path without a separator at its end: "/builds/new" for "/builds/old/../new/".
fs::path FullPath(const Text& location) {
  // With `/ ""`, the path always ends with one separator. parent_path() then removes only this separator, and not
  // the last folder.
  auto withSeparator = fs::absolute(Paths::Normalize(location)) / "";
  return withSeparator.lexically_normal().parent_path();
}

// In UTF-8, a letter can take several bytes. All bytes after the first one begin with the bits 10.
bool ContinuesLetter(char byte) { return (byte & 0b1100'0000) == 0b1000'0000; }

// Returns how many bytes the first letter of a text takes.
size_t FirstLetterSize(std::string_view text) {
  size_t size = 1;
  while (size < text.size() && ContinuesLetter(text[size])) ++size;
  return size;
}

// If the name begins with this part of a pattern, returns the rest of the name: for the part "ga?e" and the name
// "game.apk", this is ".apk". Returns nothing if the name begins with another text.
std::optional<std::string_view> RestBehind(std::string_view part, std::string_view name) {
  for (char expected : part) {
    if (name.empty()) return {};

    bool isAnyLetter = expected == '?';
    if (!isAnyLetter && name.front() != expected) return {};
    name.remove_prefix(isAnyLetter ? FirstLetterSize(name) : 1);
  }
  return name;
}

// Searches the name for a part of a pattern, and returns the rest of the name behind it. The last part of a
// pattern must be at the end of the name.
std::optional<std::string_view> FindPart(std::string_view part, std::string_view name, bool isLastPart) {
  for (size_t start = 0; start <= name.size(); ++start) {
    auto rest = RestBehind(part, name.substr(start));
    bool isFound = rest && (!isLastPart || rest->empty());
    if (isFound) return rest;
  }
  return {};
}

// Returns whether a name matches a pattern such as "game-*.ap?". A "?" stands for one letter, and a "*" for any
// text. So the name must contain the parts between the stars in the same order: first "game-", and then ".ap?". If
// the pattern ends with a star, its last part is empty, and is found at the end of any name.
bool Matches(std::string_view name, std::string_view pattern) {
  size_t star = pattern.find('*');
  auto rest = RestBehind(pattern.substr(0, star), name);

  while (rest && star != pattern.npos) {
    pattern.remove_prefix(star + 1);
    star = pattern.find('*');
    bool isLastPart = star == pattern.npos;
    rest = FindPart(pattern.substr(0, star), *rest, isLastPart);
  }
  return rest && rest->empty();
}

std::optional<fs::path> FirstMatch(const fs::path& folder, const Text& pattern, bool isDirectory) {
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_directory() != isDirectory) continue;
    if (Matches(entry.path().filename().string(), pattern)) return entry;
  }
  return {};
}

using FindFunction = Found (*)(const Text& location, const Text& pattern);

// Calls `find` for the location, and then for the folders above it, until it finds something. With 2 `levels`, it
// tries the location and the two folders above it.
Found FindUpwards(FindFunction find, const Text& location, const Text& pattern, unsigned levels,
                  const Text& failureMessage) {
  CheckSearch(location, pattern);
  if (levels == 0) throw std::out_of_range("Search upwards level must be greater than zero");

  auto folder = FullPath(location);
  for (unsigned level = 0; level <= levels; ++level) {
    auto found = find(folder, pattern);
    if (found.IsSuccess) return found;

    bool isRoot = folder == folder.root_path();
    if (isRoot) break;
    folder = folder.parent_path();
  }
  return Found::Failure(failureMessage);
}

bool HasExtensionOf(const List<Text>& extensions, const fs::path& file) {
  auto name = lowered(file.filename().string());
  return std::ranges::any_of(extensions, [&](const Text& extension) { return name.ends_with(lowered(extension)); });
}
}  // namespace

// Returns a folder that contains a folder with this name: "/builds" if the name is "nightly", and "/builds/nightly"
// exists.
Found Directories::Find(const Text& location, const Text& pattern) {
  CheckSearch(location, pattern);
  try {
    auto match = FirstMatch(FullPath(location), pattern, /*isDirectory=*/true);
    if (!match) return Found::Failure("Directory not found at [" + location + "]");

    auto containingFolder = match->parent_path();
    return Found{containingFolder};
  } catch (const fs::filesystem_error& error) {
    if (error.code() == std::errc::permission_denied) return Found::Failure(accessDenied);
    if (error.code() == std::errc::filename_too_long) return Found::Failure(pathTooLong);
    throw;
  }
}

Found Directories::Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel) {
  auto failureMessage =
      fmt::format("Directory not found at [{}] and within [{}] steps upwards", location, searchUpwardsLevel);
  return FindUpwards(Find, location, pattern, searchUpwardsLevel, failureMessage);
}

// Copies a folder with all its contents. The target must be missing or empty.
void Directories::Copy(const Text& source, const Text& target) {
  CheckFolder(Paths::Normalize(source), /*nameInMessage=*/source);
  auto from = fs::canonical(FullPath(source));
  auto to = fs::weakly_canonical(FullPath(target));

  // The target is inside the source if its path begins with all parts of the source's path.
  auto firstDifference = std::ranges::mismatch(from, to);
  bool isInsideSource = firstDifference.in1 == from.end();
  if (isInsideSource) throw std::invalid_argument("[" + target + "] lies inside [" + source + "]");

  // remove() throws an exception if the target isn't empty. So files in the target are never mixed with the
  // copied ones.
  if (fs::is_directory(to)) fs::remove(to);
  fs::create_directories(to);
  fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::copy_symlinks);
}

// Returns false if the folder doesn't exist.
bool Directories::IsEmpty(const Text& path) { return fs::is_directory(path) && fs::is_empty(path); }

bool Directories::IsEmpty(const Text& path, const List<Text>& excludeFileExtensions) {
  CheckFolder(path);  // throws an exception if the folder doesn't exist
  for (const auto& entry : fs::recursive_directory_iterator(path)) {
    // A subfolder itself doesn't count, but the loop also goes through the files in it.
    bool isIgnored = entry.is_directory() || HasExtensionOf(excludeFileExtensions, entry.path());
    if (!isIgnored) return false;
  }
  return true;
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
  auto match = FirstMatch(Paths::Normalize(location), pattern, /*isDirectory=*/false);
  if (!match) return Found::Failure("File [" + pattern + "] not found within at path [" + location + "]");
  return Found{*match};
}

Found Files::Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel) {
  auto failureMessage = fmt::format("File [{}] not found within at path [{}] with upwards depth of [{}]", pattern,
                                    location, searchUpwardsLevel);
  return FindUpwards(Find, location, pattern, searchUpwardsLevel, failureMessage);
}

Found Files::FindInAssets(const Text& fileName) { return Find(contentFolder(), fileName); }
Found Files::FindInPlugins(const Text& fileName) { return Find(Paths::Combine(contentFolder(), "Plugins"), fileName); }

// Writes the file, and first creates its folder if necessary. For a path without a file name, such as "builds/",
// creates the folder and then throws an exception.
void Files::ReplaceAllText(const Text& path, const Text& text) {
  auto folder = Paths::GetDirectoryName(path);
  bool isRoot = !folder;  // such as "/"
  if (isRoot) throw std::logic_error("A root is no file");

  Directories::Create(*folder);
  bool hasFileName = !Paths::GetFileName(path).empty();
  if (!hasFileName) throw std::invalid_argument("File name is null or empty. Path: " + path);
  WriteAllText(path, text);
}

void Files::ReplaceAllText(const Text& directoryPath, const Text& filename, const Text& text) {
  ReplaceAllText(Paths::Combine(directoryPath, filename), text);
}

void Files::WriteAllText(const Text& path, const Text& text) {
  auto folder = fs::absolute(Paths::Normalize(path)).parent_path();
  CheckFolder(folder);

  bool isWritten = writeFile(Paths::Normalize(path), text, FileRights::usual);
  if (!isWritten) throw std::runtime_error("Could not write " + path);
}

Ptr<pugi::xml_document> Xml::GetOrCreate(const Text& filePath) {
  if (!fileExists(filePath)) return Create(filePath);

  auto document = make<pugi::xml_document>();
  auto read = document->load_file(filePath.c_str(), pugi::parse_full);
  if (!read) throw std::runtime_error(filePath + ": " + read.description());

  // pugixml has converted the document to UTF-8, and will save it as UTF-8. So the declaration in the first line
  // must name this encoding.
  auto declaredEncoding = document->first_child().attribute("encoding");
  if (declaredEncoding && read.encoding != pugi::encoding_utf8) declaredEncoding.set_value("UTF-8");
  return document;
}

Ptr<pugi::xml_document> Xml::Create(const Text& filePath) {
  fs::path path(filePath);
  if (!path.has_relative_path()) throw DirectoryNotFound(filePath);

  if (path.has_parent_path()) Directories::Create(path.parent_path());
  return make<pugi::xml_document>();
}
}  // namespace Pellion
