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
}  // namespace

Text catalogueOf(const Text& folder) {
  ContentCatalogue catalogue;
  Map<Text, size_t> places;
  List<std::pair<size_t, Text>> texts;
  for (const auto& name : filesIn(folder, true)) {
    if (!isSafePath(name)) continue;
    auto content = readFile(folder + "/" + name);
    auto key = name.substr(0, name.rfind('.'));
    auto [place, isNew] = places.try_emplace(key, catalogue.entries.size());
    if (isNew) catalogue.entries.push_back({.key = key});
    catalogue.entries[place->second].files.push_back({name, static_cast<int64_t>(content.size()), sha256(content)});
    if (name.ends_with(".xml") || name.ends_with(".json")) texts.emplace_back(place->second, std::move(content));
  }
  for (const auto& [owner, text] : texts)
    eachQuoted(text, [&](std::string_view word) {
      for (const auto& key : {Text(word), spriteFolder + Text(word)}) {
        auto found = places.find(key);
        auto& needs = catalogue.entries[owner].needs;
        if (found != places.end() && found->second != owner && !needs.has(key)) needs.push_back(key);
      }
    });
  return writeJson(catalogue);
}
