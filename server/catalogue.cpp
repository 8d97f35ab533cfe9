#include "server/catalogue.h"

#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/files/files.h"

namespace {
constexpr const char* spriteFolder = "sprites/";

// Returns the file's path without its ending. Files refer to each other by this key. For example, "sprites/kite"
// is the key of "sprites/kite.png".
Text keyOf(const Text& path) { return path.substr(0, path.rfind('.')); }

Text folderOf(const Text& path) { return path.substr(0, path.rfind('/')); }

// Maps the key of each file to the keys of the files that its text names. A file needs these other files.
using References = Map<Text, List<Text>>;

// Returns the parts of the text between its quotation marks, and also the parts around them.
List<Text> splitAtQuotes(std::string_view text) {
  List<Text> parts;
  while (!text.empty()) parts.emplace_back(takePart(text, '"'));
  return parts;
}

References findReferences(const Text& folder, const List<Text>& paths) {
  // Add the keys of all files first, because a text can name a file that comes later in the list.
  References references;
  for (const auto& path : paths) references[keyOf(path)] = {};

  for (const auto& path : paths) {
    bool isText = path.ends_with(".xml") || path.ends_with(".json");
    if (!isText) continue;

    // Texts name other files in quotation marks, and sprites without their folder.
    for (const auto& name : splitAtQuotes(readFile(folder + "/" + path)))
      for (const auto& key : {name, spriteFolder + name})
        if (references.contains(key)) references[keyOf(path)].push_back(key);
  }
  return references;
}

// Returns this file and all files that it needs, directly or through others.
List<Text> withNeededFiles(const Text& key, const References& references) {
  List<Text> keys{key};
  for (size_t i = 0; i < keys.size(); ++i) {               // also visits the keys that are added here
    for (const auto& next : references.at(keys[i]))
      if (!keys.has(next)) keys.push_back(next);
  }
  return keys;
}

// Returns the folders of all files that this file needs, except its own folder.
List<Text> neededFolders(const Text& key, const References& references) {
  List<Text> folders;
  for (const auto& needed : withNeededFiles(key, references)) {
    auto folder = folderOf(needed);
    if (folder != folderOf(key) && !folders.has(folder)) folders.push_back(folder);
  }
  return folders;
}

// Returns all bundles with the files in them. A bundle contains the files of one folder.
Map<Text, ContentBundle> bundlesByFolder(const Text& folder) {
  auto paths = filesIn(folder, /*alsoBelow=*/true);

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
  for (auto& [bundleFolder, bundle] : bundlesByFolder(folder)) {
    Text content = bundleOf(folder + "/" + bundleFolder);
    bundle.folder = bundleFolder;
    bundle.sha256 = sha256(content);
    catalogue.bundles.push_back(std::move(bundle));
  }
  return writeJson(catalogue);
}
