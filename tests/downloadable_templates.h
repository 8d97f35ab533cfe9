// Lets a test find the templates that players download. Call this once, at the beginning of the test.
#pragma once
#include <filesystem>

#include "engine/files/files.h"
#include "engine/template/source.h"

inline void AddDownloadableTemplates() {
  // A template folder can't be removed again. So this adds a link in the data folder, which tests/main.cpp deletes
  // after each test. Later tests then don't find these templates.
  auto link = dataFolder() + "/download";
  std::filesystem::create_directory_symlink(std::filesystem::absolute(contentFolder() + "/download"), link);
  addTemplateFolder(link);
}
