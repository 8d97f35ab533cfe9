// All shipped templates are sound. With KESTROW_PICTURES set to a folder, the widgets are drawn there to be looked at.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/text_input.h"
#include "tests/frames.h"

TEST(Gallery, AllTemplatesAreSound) {
  Text all;
  // Faulty templates of other tests may be registered too, but they come from no XML file and
  // don't count here.
  for (const auto& error : checkTemplates())
    if (error.find(".xml") != Text::npos) all += error + "\n";
  EXPECT_EQ(all, "");
}

TEST(Gallery, ShowsEveryWidget) {
  Frames frames;
  auto gallery = Template("Prefabs/Dev/WidgetGallery").instantiate(Screen::current().canvas());
  ASSERT_TRUE(gallery);
  frames.run(2);
  auto button = gallery->find("pressed");
  ASSERT_TRUE(button);
  Vec2 middle = Screen::current().toPixels(button->worldPosition());
  // Nothing in the gallery may cover the button, or the press below would go to something else.
  EXPECT_EQ(input.at(middle), button);

  const char* folder = std::getenv("KESTROW_PICTURES");
  // Without the folder the test ends here, before it needs a renderer.
  if (!folder) return;
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  input.press(Screen::current().toPixels(button->worldPosition()));
  gallery->find("input")->get<TextInput>()->focus();
  input.text(", ");
  frames.pass(0.3);
  EXPECT_TRUE(renderer.savePicture(Text(folder) + "/widgets.png"));
  // `input` is shared, so the press must not stay behind for other tests.
  input.cancel();
}
