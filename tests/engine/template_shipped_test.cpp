// Tests the templates that the game ships with, and those that it downloads.
#include <gtest/gtest.h>

#include "engine/draw/sprite.h"
#include "engine/files/files.h"
#include "engine/template/source.h"
#include "engine/template/template.h"

TEST(ShippedTemplates, AreSound) {
  addTemplateFolder(contentFolder() + "/download");
  addSpriteFolder(contentFolder() + "/download/sprites");

  Text all;
  for (const auto& error : checkTemplates())
    if (error.find(".xml") != Text::npos) all += error + "\n";
  EXPECT_EQ(all, "");
}
