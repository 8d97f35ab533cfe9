// With KESTROW_PICTURES set to a folder, the shared widgets are drawn there to be looked at.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/core/singleton.h"
#include "game/ui/widgets/hint.h"
#include "game/ui/widgets/tooltip.h"
#include "tests/english.h"

// Puts one gallery after another on the canvas, lets each run for half a second, saves its picture
// and destroys it, so that it doesn't show in the next one. Then it builds the main scene with a
// set of buttons in it and clicks these in turn, with one picture for each click. The test fails
// if a picture can't be saved. How the widgets look is left to the viewer.
TEST(WidgetPictures, Draw) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  English english(frames);
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  auto& canvas = Screen::current().canvas();
  auto save = [&](const char* name) { EXPECT_TRUE(renderer.savePicture(Text(folder) + "/" + name + ".png")); };

  for (const char* name : {"SlotGallery", "PadGallery", "CardGallery", "DialogGallery"}) {
    auto gallery = Template(Text("Prefabs/Dev/") + name).instantiate(canvas);
    frames.pass(0.5);
    save(name);
    gallery->destroy();
  }

  auto scene = Template("Prefabs/MainScene").instantiate(canvas);
  auto places = Template("Prefabs/Dev/TooltipTest").instantiate(scene->find("FullScreen"));
  frames.run(1);
  int number = 0;
  for (const auto& button : places->all<Button>()) {
    button->onClick();
    Hint::Show("Open from level 12");
    frames.pass(0.4);
    // The number goes up before it is used, so the first picture is tooltip1.png.
    save(("tooltip" + std::to_string(++number)).c_str());
  }
  ResetSingletons();
}
