// With KESTROW_PICTURES set to a folder, rewards and the resource bar are drawn there to be looked at.
#include <gtest/gtest.h>

#include "engine/draw/renderer.h"
#include "engine/template/template.h"
#include "engine/ui/button.h"
#include "engine/ui/input.h"
#include "game/awards/award_controler.h"
#include "game/awards/part_chest_item.h"
#include "game/dev/reward_gallery.h"
#include "game/player/main_server_data.h"
#include "game/ui/popups/popup_loader.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_bar.h"
#include "tests/english.h"

// The pictures aren't compared with anything. The test fails only if one can't be saved or if a
// popup is left after the last award.
TEST(AwardPictures, Draw) {
  const char* folder = std::getenv("KESTROW_PICTURES");
  if (!folder) GTEST_SKIP();
  Frames frames;
  ResetSingletons();
  English english(frames);
  Renderer renderer({.pixels = {1080, 1920}, .offscreen = true});
  auto save = [&](const Text& name) { EXPECT_TRUE(renderer.savePicture(Text(folder) + "/" + name + ".png")); };

  Template("Prefabs/MainScene").instantiate(Screen::current().canvas());
  PopupLoader::Instance().Initialization();
  ResourceBar::Initialization();
  auto& main = *MainServerData::Own();
  main.SetResource(ResourceType::coins, 48'200, CategoryType::none, ReasonType::none);
  main.SetResource(ResourceType::ruby, 1'250, CategoryType::none, ReasonType::none);
  main.SetResource(ResourceType::tickets, 12, CategoryType::none, ReasonType::none);

  List<Ptr<AwardItem>> awards;
  for (const char* text :
       {"coins:1500", "ruby:20", "gadget_tokens:60", "gadget_tokens_gold:5", "tickets:3", "gloves:1", "stars:12", "artifact:2", "skin:1"})
    awards.push_back(AwardItem::GetFromConfigString(text));
  // The ring is an item with a type and a rarity, not just an amount, so it is built here by hand.
  auto ring = make<ItemData>();
  ring->type_ = nameOf(JewelryType::ring);
  ring->rarity = nameOf(RarityType::rare);
  awards.push_back(make<AwardItem>(AwardType::jewelry, ring));
  awards.push_back(make<AwardItem>(AwardType::booster, "hammer", 2));
  AwardControler::Show(awards, CategoryType::reward, ReasonType::battle_win, {}, true);
  // One round for each of the 11 awards, which gives the pictures "award0" to "award10". The count
  // is read from `awards` after Show(), so this list must keep its entries while the screens open.
  for (size_t i = 0; i < awards.size(); ++i) {
    // Six pictures, 0.2 seconds apart, follow how the first award appears. Its final picture,
    // "award0", is then taken after 6 * 0.2 + 1.3 = 2.5 seconds.
    if (i == 0)
      for (int moment = 0; moment < 6; ++moment) frames.pass(0.2), save("award_intro" + std::to_string(moment));
    frames.pass(1.3);
    save("award" + std::to_string(i));
    // The tap closes this award, and the frame after it lets the next one open before the next
    // round.
    input.tap({540, 900});
    frames.run(1);
  }
  // Each round has to close exactly one award. If a tap had closed nothing, the later pictures
  // would show the wrong awards, and a popup would still be open here.
  EXPECT_FALSE(PopupManager::GetLastPopup());

  PopupManager::ShowResources({ResourceType::coins, ResourceType::ruby, ResourceType::tickets, ResourceType::gadget_tokens,
                               ResourceType::gadget_tokens_gold, ResourceType::star});
  frames.run(2);
  save("counters");

  auto gallery = PopupManager::Open<RewardGallery>();
  frames.pass(0.5);
  save("chests");
  // The button's handler is called directly, so it doesn't matter where the chest is on the
  // screen.
  gallery->object().first<PartChestItem>()->object().find("_openButton")->get<Button>()->onClick();
  // The pictures show the chest 0.3, 0.6, 0.9 and 1.2 seconds after the click.
  for (int moment = 0; moment < 4; ++moment) frames.pass(0.3), save("chest_opening" + std::to_string(moment));
  ResetSingletons();
}
