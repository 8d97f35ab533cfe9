#include "engine/template/source.h"

#include <set>

#include "engine/files/files.h"
#include "engine/template/template.h"

namespace {
List<Text>& folders() {
  static List<Text> folders{contentFolder() + "/builtin"};
  return folders;
}
Map<Text, Text>& texts() {
  static Map<Text, Text> texts;
  return texts;
}
}  // namespace

void addTemplateFolder(const Text& folder) {
  if (!folders().has(folder)) folders().push_back(folder);
}

void addTemplate(const Text& path, const Text& xml) {
  texts()[path] = xml;
  forgetTemplates();
}

std::optional<TemplateSource> findTemplateSource(const Text& path) {
  if (auto found = texts().find(path); found != texts().end()) return TemplateSource{path, found->second};
  for (const auto& folder : folders()) {
    auto file = folder + "/" + path + ".xml";
    if (auto text = readFile(file); !text.empty() || fileExists(file)) return TemplateSource{file, std::move(text)};
  }
  return {};
}

List<Text> allTemplatePaths() {
  std::set<Text> paths;
  for (const auto& [path, text] : texts()) paths.insert(path);
  for (const auto& folder : folders())
    for (const auto& file : filesIn(folder + "/Prefabs", true))
      if (file.ends_with(".xml")) paths.insert("Prefabs/" + file.substr(0, file.rfind('.')));
  return {paths.begin(), paths.end()};
}
