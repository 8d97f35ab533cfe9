// Where templates come from: files below a few folders, or texts that were handed over (downloaded content, tests).
#pragma once
#include "engine/core/base.h"

struct TemplateSource {
  Text file;            // as errors name it
  Text text;
};

// Folders are searched in the order in which they were added; content/builtin is always the first.
void addTemplateFolder(const Text& folder);
// Makes a template known by this path; it comes before files of the same path.
void addTemplate(const Text& path, const Text& xml);

std::optional<TemplateSource> findTemplateSource(const Text& path);
// The paths of all templates below "Prefabs" and of those that were handed over.
List<Text> allTemplatePaths();
