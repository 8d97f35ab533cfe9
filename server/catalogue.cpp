#include "server/catalogue.h"

#include "engine/content/catalogue.h"
#include "engine/core/json.h"
#include "engine/files/files.h"

namespace {
constexpr const char* spriteFolder = "sprites/";

// Calls use(word) for everything between two quotation marks.
template <class Use>
void eachQuoted(std::string_view text, const Use& use) {
  for (size_t start = text.find('"'); start != text.npos; start = text.find('"', start)) {
    auto end = text.find('"', ++start);
    if (end == text.npos) return;
    use(text.substr(start, end - start));
    start = end;
  }
}
using Named = Map<Text, List<Text>>;     // by key: the keys that its texts name in quotation marks

Text keyOf(const Text& path) { return path.substr(0, path.rfind('.')); }
Text folderOf(const Text& path) { return path.substr(0, path.rfind('/')); }

Named namesIn(const Text& folder, const List<Text>& paths) {
  Named named;
  for (const auto& path : paths) named[keyOf(path)];
  for (const auto& path : paths)
    if (path.ends_with(".xml") || path.ends_with(".json"))
      eachQuoted(readFile(folder + "/" + path), [&](std::string_view word) {
        for (const auto& key : {Text(word), spriteFolder + Text(word)})
          if (named.contains(key)) named[keyOf(path)].push_back(key);
      });
  return named;
}

// Where all that a key leads to lies, besides its own folder.
List<Text> foldersBehind(const Text& key, const Named& named) {
  List<Text> keys{key}, folders;
  for (size_t i = 0; i < keys.size(); ++i) {
    auto folder = folderOf(keys[i]);
    if (folder != folderOf(key) && !folders.has(folder)) folders.push_back(folder);
    for (const auto& next : named.at(keys[i]))
      if (!keys.has(next)) keys.push_back(next);
  }
  return folders;
}
}  // namespace

Text bundleOf(const Text& folder) {
  Text content;
  for (const auto& name : filesIn(folder))
    if (isSafeFileName(name)) content += readFile(folder + "/" + name);
  return content;
}

Text catalogueOf(const Text& folder) {
  auto paths = filesIn(folder, true);
  std::erase_if(paths, [](const Text& path) { return !path.contains('/') || !isSafePath(path); });
  auto named = namesIn(folder, paths);
  Map<Text, ContentBundle> bundles;
  for (const auto& path : paths)
    bundles[folderOf(path)].files.push_back({.name = path.substr(path.rfind('/') + 1),
                                             .size = fileSize(folder + "/" + path),
                                             .needs = foldersBehind(keyOf(path), named)});
  ContentCatalogue catalogue;
  for (auto& [path, bundle] : bundles) {
    bundle.folder = path;
    bundle.sha256 = sha256(bundleOf(folder + "/" + path));
    catalogue.bundles.push_back(std::move(bundle));
  }
  return writeJson(catalogue);
}
