// Tests the templates that the game ships with, and those that it downloads.
#include <gtest/gtest.h>

#include "engine/draw/sprite.h"
#include "engine/files/files.h"
#include "engine/template/template.h"
#include "tests/downloadable_templates.h"

TEST(ShippedTemplates, AreSound) {
  AddDownloadableTemplates();
  addSpriteFolder(contentFolder() + "/download/sprites");

  // Other tests have added templates of their own, which may be faulty. They come from no XML file.
  Text all;
  for (const auto& error : checkTemplates()) {
    bool isFromFile = error.find(".xml") != Text::npos;
    if (isFromFile) all += error + "\n";
  }
  EXPECT_EQ(all, "");
}
