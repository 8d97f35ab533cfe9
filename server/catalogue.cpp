#include "server/catalogue.h"

#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/files/files.h"

namespace {
constexpr const char* spriteFolder = "sprites/";

// Returns the path without its ending: "sprites/kite" for "sprites/kite.png". Files use this key to refer to each
// other.
Text keyOf(const Text& path) { return path.substr(0, path.rfind('.')); }

Text folderOf(const Text& path) { return path.substr(0, path.rfind('/')); }

// For the key of each file, the keys of the other files that it needs.
using References = Map<Text, List<Text>>;

// Splits the text at each quotation mark. For example, `a "b" c` has the three parts `a `, `b` and ` c`.
List<Text> splitAtQuotes(std::string_view text) {
  List<Text> parts;
  while (!text.empty()) parts.emplace_back(takePart(text, '"'));
  return parts;
}

// Finds out which files need which others. A file needs each file whose key stands in quotation marks in its text.
References findReferences(const Text& folder, const List<Text>& paths) {
  // First adds all keys, because a text can name a file that comes later in the list.
  References references;
  for (const auto& path : paths) references[keyOf(path)] = {};

  for (const auto& path : paths) {
    bool isText = path.ends_with(".xml") || path.ends_with(".json");
    if (!isText) continue;

    // The key of a sprite can be written without its folder.
    for (const auto& name : splitAtQuotes(readFile(folder + "/" + path)))
      for (const auto& key : {name, spriteFolder + name})
        if (references.contains(key)) references[keyOf(path)].push_back(key);
  }
  return references;
}

// Returns the key of this file, and the keys of all files that it needs, directly or through others.
List<Text> withNeededFiles(const Text& key, const References& references) {
  List<Text> keys{key};
  for (size_t i = 0; i < keys.size(); ++i) {               // goes on with the keys that are added in this loop
    for (const auto& next : references.at(keys[i]))
      if (!keys.has(next)) keys.push_back(next);
  }
  return keys;
}

// Returns the folders of all files that this file needs, without its own folder.
List<Text> neededFolders(const Text& key, const References& references) {
  List<Text> folders;
  for (const auto& needed : withNeededFiles(key, references)) {
    auto folder = folderOf(needed);
    if (folder != folderOf(key) && !folders.has(folder)) folders.push_back(folder);
  }
  return folders;
}

// Returns the bundle of each folder, with its list of files.
Map<Text, ContentBundle> bundlesByFolder(const Text& folder) {
  auto paths = filesIn(folder, /*alsoBelow=*/true);

  // Every bundle is a folder, so files outside the folders are left out.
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

// Lists all bundles with their hashes. The client compares these with the hashes of its own files, and downloads
// only the bundles that have changed.
Text catalogueOf(const Text& folder) {
  ContentCatalogue catalogue;
  for (auto& [bundleFolder, bundle] : bundlesByFolder(folder)) {
    Text content = bundleOf(folder + "/" + bundleFolder);
    bundle.folder = bundleFolder;
    bundle.sha256 = sha256(content);
    catalogue.bundles.push_back(std::move(bundle));
  }
  return writeJson(catalogue);
}
