#include "server/catalogue.h"

#include <set>

#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/files/files.h"

namespace {
constexpr const char* spriteFolder = "sprites/";

// Returns the file's path without its ending. Files refer to each other by this key. For example, "sprites/kite"
// is the key of "sprites/kite.png".
Text keyOf(const Text& path) { return path.substr(0, path.rfind('.')); }
// Maps the key of each file to the keys of the files that its text names.
using References = Map<Text, List<Text>>;

Text folderOf(const Text& path) { return path.substr(0, path.rfind('/')); }

// Adds the keys of the files that this text names to `named`. The text is split at its quotation marks, because
// the names of files stand between them. `allKeys` are the keys of all files.
void addNamedFiles(std::string_view text, const std::set<Text>& allKeys, List<Text>& named) {
  while (!text.empty()) {
    Text key(takePart(text, '"'));
    if (allKeys.contains(key)) named.push_back(key);

    Text spriteKey = spriteFolder + key;   // texts name sprites without their folder
    if (allKeys.contains(spriteKey)) named.push_back(spriteKey);
  }
}

References findReferences(const Text& folder, const List<Text>& paths) {
  std::set<Text> allKeys;
  for (const auto& path : paths) allKeys.insert(keyOf(path));

  References references;
  for (const auto& path : paths) {
    auto& named = references[keyOf(path)];
    bool isText = path.ends_with(".xml") || path.ends_with(".json");
    if (isText) addNamedFiles(readFile(folder + "/" + path), allKeys, named);
  }
  return references;
}

// Returns the folders of all files that this file needs, directly or through others, except its own folder.
List<Text> neededFolders(const Text& key, const References& references) {
  List<Text> keys{key};                    // grows while the loop runs
  List<Text> folders;
  for (size_t i = 0; i < keys.size(); ++i) {
    auto folder = folderOf(keys[i]);
    if (folder != folderOf(key) && !folders.has(folder)) folders.push_back(folder);
    for (const auto& next : references.at(keys[i]))
      if (!keys.has(next)) keys.push_back(next);
  }
  return folders;
}

// Returns all bundles with the files in them. A bundle contains the files of one folder.
Map<Text, ContentBundle> bundlesByFolder(const Text& folder) {
  auto paths = filesIn(folder, true);

  // Files that lie beside the folders belong to no bundle.
  std::erase_if(paths, [](const Text& path) { return !path.contains('/') || !isSafePath(path); });
  auto references = findReferences(folder, paths);

  Map<Text, ContentBundle> bundles;
  for (const auto& path : paths) {
    Text fileName = path.substr(path.rfind('/') + 1);
    bundles[folderOf(path)].files.push_back(
        {.name = fileName, .size = fileSize(folder + "/" + path), .needs = neededFolders(keyOf(path), references)});
  }
  return bundles;
}
}  // namespace

Text bundleOf(const Text& folder) {
  Text content;
  for (const auto& name : filesIn(folder))
    if (isSafeFileName(name)) content += readFile(folder + "/" + name);
  return content;
}

// Lists all bundles with their files, so that the client knows what it can download, and what has changed.
Text catalogueOf(const Text& folder) {
  ContentCatalogue catalogue;
  for (auto& [path, bundle] : bundlesByFolder(folder)) {
    bundle.folder = path;
    bundle.sha256 = sha256(bundleOf(folder + "/" + path));
    catalogue.bundles.push_back(std::move(bundle));
  }
  return writeJson(catalogue);
}
