// With KESTROW_PICTURES set to a folder, the shared widgets are drawn there to be looked at.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "game/core/singleton.h"
#include "game/ui/hint.h"
#include "game/ui/item_pads.h"
#include "game/ui/progress_bar.h"
#include "game/ui/rarity_pad.h"
#include "game/ui/resource_pad.h"
#include "game/ui/tooltip.h"
#include "tests/english.h"

namespace {
// Prices and values that only code can set.
void fill(SceneObject& gallery) {
  uint64_t price = 280;
  // The exchange hands Init the current price and stores the next one, so the pads show 280, then
  // 12000, then 1900, and any further pad stays at 1900.
  for (const auto& pad : gallery.all<ResourcePad>()) pad->Init(price == 1900 ? ResourceType::ruby : ResourceType::coins, std::exchange(price, price == 280 ? 12'000 : 1900));
  for (const auto& pad : gallery.all<RarityPad>()) pad->SetRarity(RarityType::legendary);
  for (const auto& pad : gallery.all<LevelPad>()) pad->SetMyProfile(false), pad->SetLevel(8, false);
  // Galleries without an object called "bar" skip this step.
  if (auto bar = gallery.find("bar")) {
    bar->get<ProgressBar>()->Init(40, true);
    bar->get<ProgressBar>()->SetValue(34);
  }
}
}  // namespace

TEST(WidgetPictures, Draw) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  // Leaving here, before the renderer exists, means an ordinary test run draws nothing.
  if (!folder) GTEST_SKIP();
  Frames frames;
  English english(frames);
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  auto& canvas = Screen::current().canvas();
  // EXPECT rather than ASSERT lets the remaining pictures be drawn after one fails to save.
  auto save = [&](const char* name) { EXPECT_TRUE(renderer.savePicture(Text(folder) + "/" + name + ".png")); };

  int number = 0;
  for (const char* name : {"SlotGallery", "PadGallery", "CardGallery", "DialogGallery"}) {
    auto gallery = Template(Text("Prefabs/Dev/") + name).instantiate(canvas);
    // Counting from 0, this fills CardGallery and DialogGallery; the first two are drawn as their
    // templates stand.
    if (number >= 2) fill(*gallery);
    frames.pass(0.5);
    save(name);
    // All galleries share one canvas, so each goes before the next is instantiated.
    gallery->destroy();
    ++number;
  }

  auto scene = Template("Prefabs/MainScene").instantiate(canvas);
  auto places = Template("Prefabs/Dev/TooltipTest").instantiate(scene->find("FullScreen"));
  frames.run(1);
  number = 0;
  for (const auto& button : places->all<Button>()) {
    button->onClick();
    Hint::Show("Open from level 12");
    frames.pass(0.4);
    // The number rises before use, so the first button gives tooltip1.png; the temporary string
    // outlives the call that reads its c_str().
    save(("tooltip" + std::to_string(++number)).c_str());
  }
  ResetSingletons();
}
