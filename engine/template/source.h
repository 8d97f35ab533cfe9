// Finds the XML text of a template, in one of the template folders or among those that tests add by addTemplate().
#pragma once
#include "engine/core/base.h"

struct TemplateSource {
  Text file;  // the name for error messages
  Text text;
};

// Adds a folder with templates, such as that of the downloaded content. The folders are searched in the order in
// which they were added. The first one is always content/builtin.
void addTemplateFolder(const Text& folder);
// Adds a template for a test. If there is a file of the same path, the template replaces it.
void addTemplate(const Text& path, const Text& xml);

std::optional<TemplateSource> findTemplateSource(const Text& path);
// Returns the paths of all files below "Prefabs" and of all templates that were added by addTemplate().
List<Text> allTemplatePaths();
