// Tests the inventory, and the screens that show a hero's awards, in the running game.
// Some objects have misspelt names in the templates, such as upgrageButton.
#include <gtest/gtest.h>

#include "engine/app/journey.h"
#include "engine/template/template.h"
#include "engine/ui/ref_helpers.h"
#include "game/awards/award_controler.h"
#include "game/board/fighters/character.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/string_extensions.h"
#include "game/dev/custom_steps.h"
#include "game/hero/artifacts/artifact_popups.h"
#include "game/hero/gloves/gloves_award_screens.h"
#include "game/hero/inventory/inventory_controller.h"
#include "game/hero/inventory/inventory_popup.h"
#include "game/hero/inventory/item_sale.h"
#include "game/hero/items/item_info_popup.h"
#include "game/hero/talents/talent_award_screen.h"
#include "game/player/bonus_player.h"
#include "game/player/main_server_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/slots/gradient_slot.h"
#include "server/battle/state.h"
#include "server/hero/bonuses.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/online.h"

namespace {
struct Inventory : testing::Test {
  Inventory() { ResetSingletons(); }
  ~Inventory() override {
    EventController::InventoryAction.clear();
    PopupManager::CloseAll();
    SingletonComponents::DestroyAll();
    ResetSingletons();
  }

  // Opens the main menu for a player of this level. The player owns only the things in `owns`, and wears none
  // of them except the first jewel for each slot.
  void OpenMenu(int level, const Text& owns, const List<Text>& orders = {}) {
    server.order(fmt::format("level {}", level));
    auto& main = server.player.main;
    main.gadgets.clear();
    main.equipment.clear();
    main.jewelry.clear();
    main.collection.clear();
    if (!owns.empty()) server.order("give " + owns);
    for (const auto& items : {main.gadgets, main.equipment, main.jewelry})
      for (const auto& item : items) item->level = 1;
    for (const auto& order : orders) server.order(order);
    SettleDevice();
    Template("Prefabs/StartScene").instantiate(Screen::current().canvas());
    Play("wait MainHomePage 30|pass 0.5");
  }
  // Plays these steps of a journey, with "|" between them.
  void Play(const Text& steps) {
    for (const auto& step : StringExtensions::ToStrings(steps, '|')) person.step(step);
    frames.run(3);
  }
  template <class Slot>
  void Open(Slot slot, const Ptr<MainPack>& whose = MainServerData::Own()) {
    MainController::Instance().InventoryController().Init(slot, whose);
    Play("wait InventoryPopup");
  }
  // Returns how many objects of this name the top popup shows.
  static size_t CountVisible(const Text& name) { return Count(PopupManager::GetLastPopup()->object(), name); }
  static size_t Count(const SceneObject& object, const Text& name) {
    size_t count = object.isActive() && object.name == name;
    for (const auto& child : object.children()) count += Count(*child, name);
    return count;
  }
  size_t CountRequests(const Text& path) { return server.received("/hero/" + path).size(); }

  FreshData data;
  Frames frames;
  GameServer server;
  Online online{server};
  Journey person{[this](double length) { frames.run(1, length); }};
  MainPack& own = *MainServerData::Own();
};
}  // namespace

TEST_F(Inventory, WearsIntoAnEmptySlotAndTellsOnceThatAnItemWasSeen) {
  OpenMenu(5, "gadget:common:fire;gadget:rare:fire", {"set main.gadgets.1.level 6"});
  Open(FigureType::fire);
  Play("see Upgrades open at level 12|tap _slotContainer/GradientSlot#1|tap _slotContainer/GradientSlot#1");
  EXPECT_EQ(CountRequests("clear_gadget_new"), 1u);
  EXPECT_EQ(CountVisible("_notificationSwitch"), 1u);
  EXPECT_EQ(CountVisible("upgradeInventory"), 0u);

  Play("tap _slotContainer/GradientSlot#2|tap _equipButton|see level 6");
  EXPECT_EQ(CountRequests("wear_gadget"), 0u);
  Play("tap _slotContainer/GradientSlot#1|tap _equipButton");
  EXPECT_EQ(own.GetEquipGadget(FigureType::fire), own.gadgets[0]);
  EXPECT_EQ(CountVisible("_equipSwitch"), 1u);
  EXPECT_EQ(CountVisible("_sellButton"), 0u);
}

TEST_F(Inventory, SellsLegendaryItemsOnlyAfterAskingAndClosesWithTheLastTab) {
  OpenMenu(27, "equipment:legendary:helmet:gale;equipment:common:boots:gale");
  List<Text> reported;
  EventController::InventoryAction.add(
      [&](InventoryStatData& sale) { reported.push_back(sale.item_id + " " + sale.value); });
  auto goldTokens = own.profile->equipment_tokens_gold;

  // The game asks whether to sell the item, and the player declines.
  Open(EquipmentType::helmet);
  Play("tap _sellButton|wait ConfirmPopup|tap closeButton");
  EXPECT_EQ(CountRequests("sell_equipment"), 0u);

  // The server refuses the first sale. After the second, the inventory shows the next tab with items.
  server.script("/hero/sell_equipment", ScriptedAnswer::error("busy"));
  Play("tap _sellButton|pass 0.3|tap _priceButton|pass 0.3");
  EXPECT_EQ(own.equipment.size(), 2u);
  Play("tap _sellButton|pass 0.3|tap _priceButton|pass 0.3|see BOOTS SLOT");
  EXPECT_EQ(own.profile->equipment_tokens_gold, goldTokens + 5);

  // A common item is sold without a question. It was the last item, so the inventory closes.
  Play("tap _sellButton|gone InventoryPopup");
  EXPECT_EQ(reported, (List<Text>{"equipment_gale_legendary equipment_tokens_gold:5",
                                  "equipment_gale_common equipment_tokens:4"}));
}

TEST_F(Inventory, AsksForGoldenTokensAtHighLevelsAndLeadsToTheShopWithoutThem) {
  OpenMenu(27, "equipment:rare:armor",
           {"set main.equipment.0.is_wearing true", "set main.profile.es_armor_level 19",
            "set main.profile.equipment_tokens 100", "set main.profile.equipment_tokens_gold 1"});
  Open(EquipmentType::armor);
  EXPECT_EQ(CountVisible("_indicatorUpgrade"), 1u);
  Play("tap upgrageButton|see Lv 20");
  constexpr uint64_t healthPerLevel = 15;  // that an upgraded slot adds
  EXPECT_EQ(own.profile->es_armor_health, 20 * healthPerLevel);
  EXPECT_EQ(CountVisible("_indicatorUpgrade"), 0u);

  auto offered = make<ResourceType>();
  ResourceButton::OpenShopAction.add(PopupManager::GetLastPopup().get(),
                                     [offered](ResourceType type) { *offered = type; });
  Play("tap upgrageButton");
  EXPECT_EQ(*offered, ResourceType::equipment_tokens_gold);
  EXPECT_EQ(CountRequests("upgrade_equipment_slot"), 1u);
}

TEST_F(Inventory, ReportsTheGoldenTokensThatAnUpgradeHasCost) {
  OpenMenu(27, "equipment:rare:armor",
           {"set main.equipment.0.is_wearing true", "set main.profile.es_armor_level 20",
            "set main.profile.equipment_tokens 100", "set main.profile.equipment_tokens_gold 3"});
  Text reported;
  EventController::InventoryAction.add([&](InventoryStatData& upgrade) { reported = upgrade.value; });

  Open(EquipmentType::armor);
  Play("tap upgrageButton|see Lv 21");
  EXPECT_EQ(reported, "equipment_tokens_gold:-2");
}

TEST_F(Inventory, ShowsAfterAChangeOfJewelsWhatTheServerFightsWith) {
  OpenMenu(32, "jewelry:common:necklace;jewelry:legendary:necklace:kraken_necklace",
           {"set main.profile.js_necklace_level 4", "set main.profile.jewelry_tokens 20"});
  auto before = bonusesOf(server.player.main).FullDamage();
  Open(JewelrySlotType::necklace);

  // The inventory shows the damage with the selected jewel before the player puts it on.
  auto shownDamage = [] {
    return Journey::findAll(Scene::current().root(), "_infoCompare/_valueText")[0]->get<Label>()->text();
  };
  Play("tap _slotContainer/GradientSlot#1");
  auto promisedDamage = shownDamage();
  Play("tap _equipButton");
  EXPECT_EQ(shownDamage(), promisedDamage);
  EXPECT_EQ(CountVisible("_lockLevelSwitch"), 2u);
  own.BonusPlayer->Init(own);
  EXPECT_EQ(own.BonusPlayer->FullDamage(), bonusesOf(server.player.main).FullDamage());
  EXPECT_GT(own.BonusPlayer->FullDamage(), before);

  // A better slot unlocks one more bonus of the jewel.
  Play("tap upgrageButton|see +25%");
  EXPECT_EQ(CountVisible("_lockLevelSwitch"), 1u);
  Play("tap _slotContainer/GradientSlot#1|tap _sellButton");
  EXPECT_EQ(own.profile->jewelry_tokens, 5u) << "the upgrade has cost all 20 tokens, and the sale has brought 5";
  EXPECT_EQ(CountVisible("_equipSwitch"), 1u);
}

TEST_F(Inventory, OffersTheUpgradeAgainWhenTheLastBetterItemIsSold) {
  OpenMenu(27, "gadget:common:fire;gadget:rare:fire",
           {"set main.gadgets.0.is_wearing true", "set main.gadgets.0.damage 10", "set main.gadgets.1.damage 20",
            "set main.profile.gadget_tokens 1000"});
  Open(FigureType::fire);
  auto upgradeFrame = [] {
    return printValue(Journey::findAll(Scene::current().root(), "upgrageButton")[0]->get<Image>()->sprite());
  };
  Text frameBefore = upgradeFrame();

  Play("tap _slotContainer/GradientSlot#1|tap _sellButton");
  ASSERT_EQ(own.gadgets.size(), 1u);
  EXPECT_NE(upgradeFrame(), frameBefore);
}

TEST_F(Inventory, WarnsOfTheSaleOfARingThatIsBetterThanOneOfTheTwoWorn) {
  OpenMenu(32, "jewelry:common:ring;jewelry:common:ring;jewelry:legendary:ring");
  ASSERT_EQ(own.jewelry.size(), 3u);
  own.jewelry[0]->damage = 300;
  own.jewelry[1]->damage = 100;
  own.jewelry[2]->damage = 200;
  ASSERT_FALSE(own.jewelry[2]->is_wearing);

  ConfirmSale(*own.jewelry[2], Sprite(), SalePrice::OfJewel(*own.jewelry[2]), "", [] {});
  Play("wait ConfirmPopup|see It is stronger than the one you wear!");
}

TEST_F(Inventory, WhatIsWornShowsAtHomeAndCountsInBattle) {
  OpenMenu(27, "gadget:rare:fire;equipment:legendary:helmet:glacier;gadget_tokens:100");

  // Returns the player's hero as he begins a battle.
  auto heroInBattle = [this] {
    server.ask("/battle/play/");
    auto hero = server.player.state<Battle>().hero;
    server.ask("/battle/exit");
    return hero;
  };
  auto wearsGlacier = [] {
    return std::ranges::any_of(MainController::Instance().Character()->Body()->all<Image>(),
                               [](const auto& part) { return printValue(part->sprite()).contains("glacier"); });
  };
  auto bare = heroInBattle();
  EXPECT_FALSE(wearsGlacier());

  // Puts on the gadget and upgrades it, then puts on the helmet.
  Play("tap heroTab|pass 1|tap _gadgetSlotContainer/SkillGradientSlot#1|wait InventoryPopup");
  Play("tap _equipButton|tap upgrageButton|tap closeButton");
  Play("tap _equipmentSlotContainer/SkillGradientSlot#1|wait InventoryPopup|tap _equipButton|tap closeButton");
  Play("tap homeTab|pass 1");
  EXPECT_TRUE(wearsGlacier());

  auto dressed = heroInBattle();
  own.BonusPlayer->Init(own);
  EXPECT_GT(dressed.health, bare.health);
  EXPECT_EQ(dressed.health, own.BonusPlayer->FullHealth());
  EXPECT_EQ(dressed.gadgets[0], own.gadgets[0]->damage + own.profile->gs_fire_damage);
  EXPECT_GT(dressed.gadgets[0], bare.gadgets[0]);
}

TEST_F(Inventory, OfAStrangerOnlyShows) {
  OpenMenu(27, "");
  auto stranger = readAnswer<MainPack>(R"({"profile": {"level": 40, "gs_ice_level": "3"}, "gadgets": [
      {"id": "1", "slot": "ice", "keyword": "whirl", "rarity": "rare", "is_wearing": true, "is_new": true},
      {"id": "2", "slot": "fire", "keyword": "punch", "rarity": "rare"}]})");
  stranger->Init();
  Open(FigureType::ice, stranger);
  Play("see Lv 3|tap _equipSlot");
  constexpr const char* iconOfTab = "_face";
  EXPECT_EQ(CountVisible(iconOfTab), 1u) << "only the worn gadget must have a tab";
  for (const char* part : {"_selectBlock", "_footerUpgradeBlock", "upgrageButton"})
    EXPECT_EQ(CountVisible(part), 0u) << part;
  EXPECT_TRUE(PopupManager::GetLastPopup()->resources.empty());
  EXPECT_EQ(CountRequests("clear_gadget_new"), 0u);
}

TEST_F(Inventory, ShowsSeventyGadgetsAndTakesTheAnswerToASaleAfterItHasClosed) {
  OpenMenu(27, "gadget:common:ice", List<Text>(70, "give gadget:common:fire"));
  Open(FigureType::fire);
  constexpr size_t otherSlots = 2;  // the worn gadget, and the one that is chosen
  EXPECT_EQ(PopupManager::GetLastPopup()->object().all<GradientSlot>().size(), 70 + otherSlots);
  server.script("/hero/sell_gadget", {.delay = 1});
  Play("tap _sellButton");
  PopupManager::Close<InventoryPopup>();
  Play("pass 1.5");
  EXPECT_EQ(own.gadgets.size(), 70u) << "one of 71 gadgets was sold";
}

TEST_F(Inventory, ComparesAnOfferedItemWithTheWornOne) {
  OpenMenu(27, "gadget:rare:fire",
           {"set main.gadgets.0.is_wearing true", "set main.gadgets.0.damage 150", "set main.profile.gs_fire_level 2"});
  auto offered = readAnswer<ItemData>(R"({"slot": "fire", "keyword": "punch", "rarity": "rare", "damage": 120,
                                         "bonuses": {"vars": [{"name": "random", "value": 7}]}})");
  auto card = PopupManager::Open<ItemInfoPopup>();
  card->Init(AwardType::gadget_random, offered);
  Play("see SPRING PUNCH|see -30|see 150");
  offered->slot = "ice";
  offered->keyword = "whirl";
  card->Init(AwardType::gadget, offered);
  Play("see +120");
  card->Init(AwardType::gadget, own.gadgets[0]);
  EXPECT_EQ(CountVisible("_diffValueBlock"), 0u);
}

TEST_F(Inventory, RefusesWhatThePlayerCannotDo) {
  server.order("level 27");
  server.order("give gadget:rare:fire;jewelry:common:ring");
  server.order("set main.profile.gadget_tokens 0");
  auto& main = server.player.main;
  Text worn = main.GetEquipGadget(FigureType::fire)->id;
  Text ring = main.jewelry.back()->id;

  // A request, its form, and the reason for which the server must refuse it.
  const std::tuple<Text, Form, Text> cases[] = {
      {"sell_gadget", {{"id", worn}}, "is_worn"},
      {"sell_equipment", {{"id", worn}}, "unknown_item"},
      {"wear_jewelry", {{"id", ring}, {"slot_type", "necklace"}}, "unknown_slot"},
      {"upgrade_gadget_slot", {{"slot_type", "stone"}}, "unknown_slot"},
      {"upgrade_gadget_slot", {{"slot_type", "fire"}}, "gadget_tokens"},
      {"upgrade_jewelry_slot", {{"slot_type", "necklace"}}, "empty_slot"}};
  for (const auto& [path, form, refusal] : cases) {
    auto answer = server.ask("/hero/" + path, form);
    EXPECT_TRUE(answer.contains("\"error\"") && answer.contains(refusal)) << path << ": " << answer;
  }
}

TEST_F(Inventory, AwardScreensCloseWhateverTheirAwardLacks) {
  OpenMenu(27, "");
  for (auto type : {AwardType::gadget, AwardType::equipment, AwardType::jewelry, AwardType::gloves, AwardType::banner,
                    AwardType::artifact, AwardType::artifact_part, AwardType::collection_gloves,
                    AwardType::collection_banner, AwardType::skin}) {
    auto award = make<AwardItem>(type, 999);
    award->AwardType = type;
    auto shown = TakeAwards({award}, CategoryType::none, ReasonType::none);
    if (!shown.isDone()) Play("pass 2.1|tap _squareButton");
    EXPECT_TRUE(shown.isDone()) << nameOf(type);
  }
}

// When the player wins a jewel, the game shows it. If the jewel is a new piece of an open collection, the
// collection follows on a second screen. The collection "dragon" is closed, because the player has already won its
// prize, the banner 5, with all three stars.
TEST_F(Inventory, OnlyANewPieceOfAnOpenCollectionIsFollowedByTheCollection) {
  OpenMenu(32, "jewelry:legendary:ring:kraken_ring1;banner:5;banner:5;banner:5");
  for (auto [keyword, rarity, screens] : {std::tuple{"kraken_ring2", "legendary", 2},
                                          {"kraken_ring1", "legendary", 1},
                                          {"kraken_necklace", "rare", 1},
                                          {"dragon_ring1", "legendary", 1}}) {
    auto jewel = make<ItemData>(ItemData{.type_ = "ring", .keyword = keyword, .rarity = rarity});
    auto shown = TakeAwards({make<AwardItem>(AwardType::jewelry, jewel)}, CategoryType::none, ReasonType::none);

    // Each screen ignores the first tap, because it comes too early, and goes on at the second.
    constexpr int mostScreens = 3;
    int seenScreens = 0;
    while (!shown.isDone() && seenScreens < mostScreens) {
      Play("tap _squareButton|pass 2.1|tap _squareButton");
      ++seenScreens;
    }
    EXPECT_EQ(seenScreens, screens) << keyword;
  }
  EXPECT_TRUE(own.HasCollectionJewelry("kraken", "ring2"));
  EXPECT_FALSE(own.HasCollectionJewelry("kraken", "necklace"));
  EXPECT_TRUE(own.HasCollectionJewelry("dragon", "ring1")) << "the server counts this piece, too";
}

TEST_F(Inventory, ShowsGlovesWithoutStarsAndAnArtifactsWay) {
  OpenMenu(27, "gloves:7;artifact:1;artifact:1");
  PopupManager::Open<ScreenGlovesPopup>()->Init(make<AwardItem>(AwardType::gloves, 7), {});
  Play("see Heron Gloves");
  EXPECT_EQ(CountVisible("_perks"), 2u);

  auto way = PopupManager::Open<ArtifactProgressPopup>();
  for (auto [level, toCome] : {std::pair{2, 3u}, {5, 0u}}) {
    own.GetArtifacts(1)->lvl = level;
    way->Init(MainServerData::Own(), ArtifactsSettingData::Instance()->GetById(1));
    EXPECT_EQ(way->object().all<ArtifactProgressBlock>().size(), toCome);
    EXPECT_EQ(way->object().all<ArtifactProgressItem>().size(), std::min(toCome, 1u));
  }
}

TEST(TalentShards, RunAlongTheirBar) {
  // In the first case, the player got 25 shards, and now has 3. Each 10 shards became a talent point. So he had 8,
  // and the bar moves from 8 to its end at 10. In the second case, he had 3 before the gain. The function then
  // returns the sum, although the bar ends at 10.
  const struct {
    uint64_t shards, gain, shardsForPoint;
    bool includesGain;  // `shards` is the number after the gain, and not before it
    uint64_t from, to;
  } cases[] = {{3, 25, 10, true, 8, 10},
               {3, 25, 10, false, 3, 28},
               {7, 4, 10, true, 3, 7},
               {0, 4, 10, true, 6, 10},
               {3, 25, 0, true, 0, 0}};
  for (const auto& each : cases) {
    auto way = ScreenTalentShardsPopup::GetBarMovement(each.shards, each.gain, each.shardsForPoint, each.includesGain);
    EXPECT_EQ(std::pair(way.from, way.to), std::pair(each.from, each.to)) << each.shards << " with " << each.gain;
  }
}
