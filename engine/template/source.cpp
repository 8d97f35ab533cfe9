#include "engine/template/source.h"

#include <set>

#include "engine/files/files.h"
#include "engine/template/template.h"

namespace {
List<Text>& folders() {
  static List<Text> folders{contentFolder() + "/builtin"};
  return folders;
}

// Returns the templates that addTemplate() has added. The keys are their paths, and the values their XML texts.
Map<Text, Text>& addedTemplates() {
  static Map<Text, Text> templates;
  return templates;
}
}  // namespace

void addTemplateFolder(const Text& folder) {
  if (!folders().has(folder)) folders().push_back(folder);
}

void addTemplate(const Text& path, const Text& xml) {
  addedTemplates()[path] = xml;
  forgetTemplates();
}

// Finds the XML text of a template. Returns none if there is no such template.
std::optional<TemplateSource> findTemplateSource(const Text& path) {
  // A template from addTemplate() replaces a file of the same path.
  auto added = addedTemplates().find(path);
  if (added != addedTemplates().end()) return TemplateSource{path, added->second};

  for (const auto& folder : folders()) {
    Text file = folder + "/" + path + ".xml";
    Text text = readFile(file);
    bool exists = !text.empty() || fileExists(file);  // readFile() also returns "" if there is no such file
    if (exists) return TemplateSource{file, std::move(text)};
  }
  return {};
}

List<Text> allTemplatePaths() {
  std::set<Text> paths;
  for (const auto& [path, text] : addedTemplates()) paths.insert(path);

  for (const auto& folder : folders()) {
    for (const auto& file : filesIn(folder + "/Prefabs", /*alsoBelow=*/true)) {
      bool isTemplate = file.ends_with(".xml");
      if (isTemplate) paths.insert("Prefabs/" + file.substr(0, file.rfind('.')));
    }
  }
  return {paths.begin(), paths.end()};
}
