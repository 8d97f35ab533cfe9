// Tests the templates that the game ships with.
#include <gtest/gtest.h>

#include "engine/template/template.h"

TEST(ShippedTemplates, AreSound) {
  Text all;
  for (const auto& error : checkTemplates())
    if (error.find(".xml") != Text::npos) all += error + "\n";
  EXPECT_EQ(all, "");
}
