// Tests which buttons a chest shows in each of its states, and what they report.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/motion/animator.h"
#include "engine/ui/button.h"
#include "game/awards/part_chest_item.h"
#include "tests/main_scene.h"

namespace {
struct Chests : testing::Test, MainScene {
  Ref<PartChestItem> open(const char* path) {
    return TemplateOf<PartChestItem>(path).instantiate(Screen::current().canvas());
  }

  // Presses every visible button. Returns the name and the price of each, and what it has reported: "_buyButton
  // 40: ruby".
  Text press(const Ref<PartChestItem>& chest) {
    Text all;
    if (chest->object().find("_openedText")->isActive()) all += "opened ";
    for (const auto& button : chest->object().all<Button>()) {
      auto price = button->object().first<ResourcePad>();
      reported = "nothing";
      button->onClick();
      frames.run(1);
      all += button->object().name + (price ? fmt::format(" {}", price->Count()) : "") + ": " + reported + " ";
    }
    return all;
  }
  Text reported;
};
}  // namespace

TEST_F(Chests, HaveTheButtonsOfTheirState) {
  own(ResourceType::ruby, 1000);
  AdsManager::Initialization(/*profileId=*/"7", /*pellionIdentityId=*/"");  // any player will do

  // A single chest.
  auto chest = open("Prefabs/UI/part_chest");
  auto report = [this](Ref<PartChestItem> chest) { reported = nameOf(chest->ChestOpenType); };
  const std::pair<ChestOpenType, Text> single[] = {{ChestOpenType::free, "_openButton: free "},
                                                   {ChestOpenType::ads, "_adsButton: ads "},
                                                   {ChestOpenType::ruby, "_buyButton 40: ruby "},
                                                   {ChestOpenType::opened, "opened "}};
  for (const auto& [type, seen] : single) {
    chest->Init(type, report, AdsManager::PlacementType::none, 40);
    EXPECT_EQ(press(chest), seen);
  }

  // This chest is free at first. Later it gets a price, and then it is opened.
  chest->Init(ChestOpenType::free, report, AdsManager::PlacementType::none, 0);
  chest->SetBuy(25, report);
  EXPECT_EQ(press(chest), "_buyButton 25: ruby ");
  chest->OpenChest();
  EXPECT_EQ(press(chest), "opened ");

  // A chest that is also sold in a pack of 5. The types `ruby` and `pack` show the same two prices. `isAds` adds
  // the button for a video.
  auto large = open("Prefabs/UI/pack_chest");
  const std::tuple<ChestOpenType, bool, Text> packs[] = {
      {ChestOpenType::free, false, "_openButton: free "},
      {ChestOpenType::ruby, false, "_buyButton 40: ruby _buyPackButton 200: pack "},
      {ChestOpenType::pack, /*isAds=*/true, "_adsButton: ads _buyButton 40: ruby _buyPackButton 200: pack "},
      {ChestOpenType::opened, false, "opened "}};
  for (const auto& [type, isAds, seen] : packs) {
    large->InitPackChest(type, 5, 40, isAds, AdsManager::PlacementType::none,
                         [this](ChestOpenType type) { reported = nameOf(type); });
    EXPECT_EQ(press(large), seen);
  }
  EXPECT_NE(large->object().find("_packButtonText")->get<Label>()->text().find("X5"), Text::npos);
}

// A chest plays its opening only if it is opened on the screen, not if it was already open when it appeared.
TEST_F(Chests, OpenBeforeTheEyesOfThePlayer) {
  auto chest = open("Prefabs/UI/part_chest");
  auto state = [&] { return frames.run(2), chest->object().first<Animator>()->state(); };
  chest->Init(ChestOpenType::free, {}, AdsManager::PlacementType::none, 0);
  EXPECT_EQ(state(), "closed");
  chest->OpenChest();
  EXPECT_EQ(state(), "opening");
  frames.pass(1);
  EXPECT_EQ(state(), "open");
  chest->Init(ChestOpenType::free, {}, AdsManager::PlacementType::none, 0);
  EXPECT_EQ(state(), "closed");
  chest->Init(ChestOpenType::opened, {}, AdsManager::PlacementType::none, 0);
  EXPECT_EQ(state(), "opened_before");
}
