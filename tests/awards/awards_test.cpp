// Tests sequences of awards. Every award must be added to the player's state, shown, and closed in its turn,
// whatever happens meanwhile.
#include <gtest/gtest.h>

#include "engine/draw/label.h"
#include "engine/task/waits.h"
#include "engine/ui/input.h"
#include "game/awards/award_controler.h"
#include "game/awards/chest_preview.h"
#include "game/awards/screen_resource_popup.h"
#include "game/config/app_settings.h"
#include "game/config/files/chests_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "game/net/server_hooks.h"
#include "game/player/clan.h"
#include "game/shop/chests/chest_popups.h"
#include "game/shop/shop_award_screens.h"
#include "game/ui/slots/resource_slot.h"
#include "tests/main_scene.h"
#include "tests/online.h"

namespace {
struct Awards : testing::Test, MainScene {
  // Returns the award on the screen, or an empty text. Example: "RESOURCE.COINS_NAME +10 ", because no language is
  // loaded, so the screen shows the key of the name.
  static Text seen() {
    auto screen = PopupManager::Get<ScreenResourcePopup>();
    if (!screen) return "";
    Text all;
    for (const char* part : {"_resourceName", "_resourcePad"}) {
      auto object = screen->object().find(part);
      if (object->isActive()) all += object->first<Label>()->text() + " ";
    }
    return all;
  }
  void tap() {
    frames.pass(0.4);
    input.tap({540, 1000});
    frames.run(1);
  }
  void show(AwardControler::Awards awards) {
    AwardControler::Show(awards, CategoryType::reward, ReasonType::battle_win, [this] { ++ends; });
  }
  // Returns what the counter of a resource shows.
  static uint64_t counted(ResourceType type) { return ResourceBar::GetResourcePad(type)->Count(); }
  static AwardControler::Awards list(std::initializer_list<Ptr<AwardItem>> awards) {
    return make<List<Ptr<AwardItem>>>(awards);
  }
  static Ptr<AwardItem> award(AwardType type, uint64_t count) { return make<AwardItem>(type, count); }

  int ends = 0;  // how many sequences of awards have ended
};
}  // namespace

// The player owns all awards at once. But a counter rises only when the player sees the award.
TEST_F(Awards, AllAreHisAtOnceAndCountedAsHeSeesThem) {
  // The chest and the null must be skipped, because neither has a screen.
  auto awards = list({award(AwardType::coins, 10), award(AwardType::chest, 1), nullptr, award(AwardType::ruby, 5),
                      award(AwardType::coins, 300)});
  show(awards);
  EXPECT_EQ(main.GetResource(ResourceType::coins), 310u);
  EXPECT_EQ(main.GetResource(ResourceType::ruby), 5u);

  frames.run(1);
  EXPECT_TRUE(seen().ends_with("+10 ")) << seen();
  EXPECT_EQ(counted(ResourceType::coins), 0u);
  frames.pass(2.5);
  EXPECT_EQ(counted(ResourceType::coins), 10u);
  tap();
  EXPECT_TRUE(seen().ends_with("+5 ")) << seen();

  // Two fingers tap at once. The award that opens after the first tap must not be closed by the second.
  frames.pass(0.4);
  input.press({300, 1000}, 0);
  input.press({800, 1000}, 1);
  input.release({300, 1000}, 0);
  input.release({800, 1000}, 1);
  EXPECT_TRUE(awards->empty()) << "an award leaves the list when its screen opens";
  EXPECT_EQ(ends, 0) << "the last award is still on the screen";
  frames.run(1);

  // The counter must never fall, not even when the coins begin to fly.
  uint64_t countedBefore = 10;
  while (countedBefore < 310) {
    frames.run(1);
    uint64_t countedNow = counted(ResourceType::coins);
    ASSERT_GE(countedNow, countedBefore);
    countedBefore = countedNow;
  }
  EXPECT_TRUE(seen().ends_with("+300 ")) << seen();
  tap();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(seen(), "");
  EXPECT_EQ(main.GetResource(ResourceType::coins), 310u);
}

// If the screen with a list of awards is closed early, the player still gets all of them. An award that is in two
// lists is added only once.
TEST_F(Awards, NoneIsLostWithItsScreenOrComesTwice) {
  auto coins = award(AwardType::coins, 10), tokens = award(AwardType::clan_tokens, 20),
       alreadyAdded = award(AwardType::ruby, 7);
  alreadyAdded->IsHowSubResource = true;  // so these rubies are only shown, and the player's total doesn't change
  main.clan = make<Clan>();  // gets the clan tokens
  show(list({coins, tokens, alreadyAdded}));
  PopupManager::CloseAll();
  show(list({coins}));
  EXPECT_EQ(main.GetResource(ResourceType::coins), 10u);
  EXPECT_EQ(main.GetResource(ResourceType::clan_tokens), 20u);
  EXPECT_EQ(main.GetResource(ResourceType::ruby), 0u);
}

// The award `premium` also unlocks prizes of the season pass, which only the server knows. So the client must
// load the player's state again, even if the state already includes the award.
TEST_F(Awards, ThePlayersStateIsLoadedAgainAfterPremiumWasShown) {
  int loads = 0;
  ServerHooks::StateIsOld.set([&] { ++loads; });
  auto won = award(AwardType::premium, 3);
  main.SetAwards(*won, CategoryType::none, ReasonType::none);  // added by the answer that opened a box
  show(list({won}));
  EXPECT_EQ(loads, 0);
  tap();
  EXPECT_EQ(loads, 1);
  ServerHooks::StateIsOld.clear();
}

TEST_F(Awards, OneAmountIsOnlyShown) {
  own(ResourceType::coins, 20);
  auto showOne = [this](this auto, AwardType type, uint64_t count) -> Task<> {
    co_await ShowResource(type, count);
    ++ends;
  };
  run(showOne(AwardType::coins, 15));
  EXPECT_EQ(ends, 0);
  tap();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(main.GetResource(ResourceType::coins), 20u);

  // These two end at once, because there is nothing to show: a chest has no screen, and the list is empty.
  run(showOne(AwardType::chest, 1));
  show(list({}));
  EXPECT_EQ(ends, 3);
}

// If the template of an award's screen is missing, Open() returns null. The game then shows the award in the plain
// ScreenResourcePopup, so nobody would notice.
TEST_F(Awards, NoScreenLacksItsTemplate) {
  for (auto type : valuesOf<AwardType>()) {
    EXPECT_EQ(static_cast<bool>(AwardScreen::Open(type)), AwardScreen::HasScreen(type)) << nameOf(type);
    PopupManager::CloseAll();
  }
}

TEST_F(Awards, NoScreenHoldsUpTheOthers) {
  // Without the template of this screen, the plain popup shows the award.
  auto& loader = PopupLoader::Instance();
  loader.RemovePopups({TemplateOf<Popup>(*loader.Find(ScreenPremiumPopup::type()))});
  show(list({award(AwardType::premium, 3), award(AwardType::premium, 2), award(AwardType::coins, 1)}));
  EXPECT_TRUE(seen().ends_with("+3 ")) << seen();

  // This screen throws while it is filled, because its template has no label.
  addTemplate("premium", "<ScreenPremiumPopup containerType='TopScreen'/>");
  loader.AddPopups({TemplateOf<Popup>("premium")});
  tap();
  EXPECT_TRUE(seen().ends_with("+1 ")) << seen();
  EXPECT_FALSE(PopupManager::Get<ScreenPremiumPopup>());
  EXPECT_EQ(main.GetResource(ResourceType::coins), 1u);
  tap();
  EXPECT_EQ(ends, 1);

  ResetSingletons();  // no popup can open any more
  show(list({award(AwardType::coins, 1), award(AwardType::legendary_part, 1), award(AwardType::coins, 1)}));
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(main.GetResource(ResourceType::coins), 3u);
}

// Some resources are pieces that fill a bar. When the bar is full, the player gets something for it, and pieces
// beyond the limit count for the next bar.
TEST_F(Awards, PiecesFillTheirBars) {
  auto& global = *GlobalSettingData::Instance();
  Scoped legendaryParts(global.jewelry_collection_parts_cnt, 10);
  Scoped talentPieces(global.hunt_peaces_for_talent, 5);
  Scoped commonResources(global.workshop_resources_limit, 8);
  own(ResourceType::legendary_part, 6);

  // These pieces are in the player's state already, so the screen only shows them.
  auto alreadyAdded = award(AwardType::tal_pcs, 40);
  alreadyAdded->IsHowSubResource = true;

  auto last = award(AwardType::legendary_part, 5);
  show(list({award(AwardType::tal_pcs, 4), alreadyAdded, award(AwardType::common_resource, 9),
             award(AwardType::legendary_part, 3), last}));
  EXPECT_EQ(main.GetResource(ResourceType::tal_pcs), 4u);
  EXPECT_EQ(main.GetResource(ResourceType::common_resource), 1u);
  EXPECT_EQ(main.GetResource(ResourceType::legendary_part), 4u);
  EXPECT_EQ(last->AmountBefore, 9u);
}

// A chest of the type "premium" has two contents whose amounts the server sends, an empty entry, which must be
// skipped, and 5 rubies.
TEST_F(Awards, WhatAChestMayHold) {
  GameServer server;
  Online online(server);
  const Text address = "/main/chest_preview";
  constexpr int always = 0;
  server.script(address, {.body = R"({"preview":[{"type":"coins","value":250}]})"}, always);

  // The amount "dynamic" means that the server sends the amount. Here the server sends only the first of two such
  // amounts.
  auto& chests = *AppSettings::Chests();
  chests.items = {make<InfoChest>(
      InfoChest{.chest_key = "premium", .chest_preview = "coins:dynamic;gadget_tokens:dynamic;;ruby:5"})};
  chests.OnLoaded();

  AwardControler::ShowInfoChest(ChestType::premium);
  frames.run(5);
  List<uint64_t> amounts;
  for (const auto& slot : PopupManager::Get<ChestInfoPopup>()->object().all<ResourceSlot>(true))
    amounts.push_back(slot->Count);
  EXPECT_EQ(amounts, (List<uint64_t>{250, 5})) << "a line without an amount from the server must be left out";
  EXPECT_EQ(server.received(address).back().body, "key=premium");
}
