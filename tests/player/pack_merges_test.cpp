// Tests how answers change the player's state.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/battle/battle_answers.h"
#include "game/clans/clan_merges.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/analytics/event_controller.h"
#include "game/events/event_merges.h"
#include "game/hero/hero_merges.h"
#include "game/map/map_merges.h"
#include "game/map/tower/tower_merges.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"
#include "game/player/main_server_data.h"
#include "game/progress/progress_merges.h"
#include "game/pvp/pvp_merges.h"
#include "game/settings/nick_answers.h"
#include "game/shop/shop_merges.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/load_setting.h"

namespace {
// The expected texts below are worked out from these numbers. For example, the player has 10
// talent points and has used 4, so 6 are free and an award of 2 makes the total 8. Only whole
// points of energy are compared, so a change from 6.6 to 7 is a gain of 1.
constexpr const char* start =
    R"({"profile":{"coins":500,"ruby":50,"gadget_tokens":500,"tal_pts":10,"tal_used_pts":4,"airstrikes":2},
  "ach_info":{"claim_coins":30,"claim_tal_pts":2},"premium":{},"energy":{"count":6.6,"limit":10},"clan":{"id":"3","clan_tokens":30},
  "gm_data":[{"glo_id":3,"amount":25,"mine_upg_lvl":2},{"glo_id":4}],"boosters":[{"keyword":"paint","count":1}],
  "tower_data":{"path_level":2,"path_collected_adept":"1"},"arena_tickets":4})";

// Gives each test its own player and writes everything that is told about him into one text, in
// the order in which it is told. So one comparison checks the amounts, the reasons and the order
// together.
class Merges : public testing::Test {
 protected:
  Merges() {
    pack.InitMy();
    pack.ChangeResourceAction.add(
        [this](ResourceType type, uint64_t total) { events += nameOf(type) + "=" + std::to_string(total) + " "; });
    EventController::ResourceChangeAction.add([this](ResourceStatData& data) {
      events +=
          fmt::format("{}{:+}({},{}) ", nameOf(data.resource), data.value, nameOf(data.category), nameOf(data.reason));
    });
    EventController::InventoryAction.add([this](InventoryStatData& data) {
      events += fmt::format("{}/{}/{}/{}/{} ", data.action, data.category, data.item_id, data.item_level, data.value);
    });
    EventController::MapAction.add([this](MapStatData& data) {
      events +=
          fmt::format("{}/{}/{}/{}/{} ", data.action, data.item_name, data.upgrade_type, data.item_level, data.value);
    });
  }
  // The listeners hold `this`, and the lists of EventController are static and outlive the test.
  // If the listeners stayed, the next event would write into a destroyed text.
  ~Merges() override {
    EventController::ResourceChangeAction.clear();
    EventController::InventoryAction.clear();
    EventController::MapAction.clear();
    ResetSingletons();
  }
  static MainPack state() {
    MainPack pack;
    readAnswer(start, pack);
    return pack;
  }
  // Returns the events since the last call. Events such as "coins=510" are for the screens. All others are for
  // analytics.
  Text heard() { return std::exchange(events, ""); }
  template <class Answer>
  static Answer answer(const char* json) {
    Answer record;
    readAnswer(json, record);
    return record;
  }

  Frames frames;
  FreshData data;
  MainPack pack = state();
  Text events;
};
}  // namespace

// Each case brings one answer of the server into the player's state, and lists what the screens and analytics are
// told.
TEST_F(Merges, ChangeResources) {
  struct Case {
    std::function<void(MainPack&)> merge;
    // The whole text that heard() must return, with a space after each event. An empty text
    // demands that nothing is told, neither to the screens nor to analytics.
    const char* events;
  };
  const auto none = CategoryType::none;
  const auto no = ReasonType::none;
  // SetResource() takes a new total and reports the difference from the old one: rubies from 50 to
  // 40 give -10, used talents from 4 to 6 give +2. If the total stays the same, as with 500 coins,
  // only the screens are told. A negative total and an added amount of 0 tell nothing. Nor does a
  // room for 50 clan tokens, because the clan has 30, while one for 20 leaves 10.
  const Case cases[] = {
      // AddResource() and SetResource(), which all functions below call.
      {[=](MainPack& p) { p.AddResource(ResourceType::coins, 0, none, no); }, ""},
      // The player's state has no field for keys, so their total is always 0.
      {[=](MainPack& p) { p.AddResource(ResourceType::key, 5, none, no); }, "key+5(none,none) key=0 "},
      {[=](MainPack& p) { p.SetResource(ResourceType::coins, 500, none, no); }, "coins=500 "},
      {[=](MainPack& p) { p.SetResource(ResourceType::ruby, 40, none, no); }, "ruby-10(none,none) ruby=40 "},
      {[=](MainPack& p) { p.SetResource(ResourceType::ruby, -1, none, no); }, ""},
      {[=](MainPack& p) { p.SetResource(ResourceType::energy, 7, none, no); }, "energy+1(none,none) energy=7 "},
      {[=](MainPack& p) { p.SetResource(ResourceType::talents_used, 6, none, no); },
       "talents_used+2(none,none) talents_used=6 "},
      {[=](MainPack& p) {
         // Without a clan there is no place for its tokens. The call must still get through, and
         // it reports the gain with a total of 0.
         p.clan = nullptr;
         p.AddResource(ResourceType::clan_tokens, 5, none, no);
       },
       "clan_tokens+5(none,none) clan_tokens=0 "},
      // The shop.
      {[](MainPack& p) { SetFromBuyCoins(p, answer<BuyCoinsPack>(R"({"coins_add":100,"ruby":20})")); },
       "coins+100(buy,ruby) coins=600 ruby-30(buy,coins) ruby=20 "},
      {[](MainPack& p) { SetFromBuyToken(p, answer<BuyTokenPack>(R"({"gadget_tokens_gold_add":5,"ruby":90})")); },
       "ruby+40(buy,gadget_tokens_gold) ruby=90 gadget_tokens_gold+5(buy,ruby) gadget_tokens_gold=5 "},
      {[](MainPack& p) { SetFromBuyTickets(p, answer<BuyTicketsPack>(R"({"tickets_add":2})")); },
       "tickets+2(buy,ruby) tickets=6 "},
      {[](MainPack& p) { SetFromBuyChest(p, answer<BuyChestPack>(R"({"ruby":49})"), ChestType::daily); },
       "ruby-1(collect,shop_chest) ruby=49 "},
      {[](MainPack& p) { SetFromBuyChest(p, answer<BuyChestPack>(R"({"ruby":49})"), ChestType::premium); },
       "ruby-1(collect,premium_chest) ruby=49 "},
      {[](MainPack& p) {
         SetFromBuyBooster(p, answer<BuyBoosterPack>(R"({"ruby":45,"booster_add":2})"), BoosterType::paint);
       },
       "ruby-5(buy,booster_paint) ruby=45 "},
      {[](MainPack& p) {
         SetFromBuyEnergy(p, answer<BuyEnergyPack>(R"({"energy":{"count":9,"limit":10,"stamp":5,"now":5}})"));
       },
       "energy=9 "},
      // The hero.
      {[](MainPack& p) {
         // The price isn't in the answer. It is the difference between the new and the old total,
         // 380 - 500 = -120, so it must be found before the pack takes over the new total. The
         // event about the slot comes first and carries the same number.
         SetFromUpgradeGadgetSlot(p, FigureType::ice,
                                  answer<UpgradeGadgetSlotPack>(R"({"gadget_tokens":380,"gs_ice_level":4})"));
       },
       "upgrade/gadget/gadget_slot_ice/4/gadget_tokens:-120 gadget_tokens-120(upgrade,gadget_slot) gadget_tokens=380 "},
      {[](MainPack& p) {
         // The player chose the slot X3, but the answer has a level only for ice. So X3 is
         // reported with level 0, and without a token total there is neither a price nor a change
         // of the tokens.
         SetFromUpgradeGadgetSlot(p, FigureType::X3, answer<UpgradeGadgetSlotPack>(R"({"gs_ice_level":4})"));
       },
       "upgrade/gadget/gadget_slot_X3/0/ "},
      // All other features.
      {[](MainPack& p) { SetFromBuildRoom(p, answer<ClansBuildStartPack>(R"({"clan_tokens_sub":50})")); }, ""},
      {[](MainPack& p) { SetFromBuildRoom(p, answer<ClansBuildStartPack>(R"({"clan_tokens_sub":20})")); },
       "clan_tokens-20(none,none) clan_tokens=10 "},
      {[](MainPack& p) {
         SetFromDuelsBuyShop(p, answer<DuelsShopBuyPack>(R"({"coins_add":7,"trophies":3})"), AwardType::coins);
       },
       "trophies+3(buy,duels_shop) trophies=3 coins+7(buy,duels_trophies) coins=507 "},
      // Usually the client adds the new boosters to the old ones. On the victory screen, it takes the total from
      // the answer, because the server has already used one of the new boosters.
      {[](MainPack& p) {
         SetFromArenaBuyRatingBooster(
             p, answer<ArenaBuyRatingBoosterPack>(R"({"rating_boosters_add":2,"rating_boosters":9})"),
             /*inBattle=*/false);
       },
       "rating_booster+2(buy,ruby) rating_booster=2 "},
      {[](MainPack& p) {
         // The player had no rating boosters, so analytics gets the whole total of 9 as the gain,
         // not the 2 that were added.
         SetFromArenaBuyRatingBooster(
             p, answer<ArenaBuyRatingBoosterPack>(R"({"rating_boosters_add":2,"rating_boosters":9})"),
             /*inBattle=*/true);
       },
       "rating_booster+9(buy,ruby) rating_booster=9 "},
      {[](MainPack& p) { SetFromBuyTrophy(p, answer<HuntBuyTrophyPack>(R"({"add_hunt_trophy":2})")); },
       "hunt_trophy+2(buy,ruby) hunt_trophy=0 "},
      {[](MainPack& p) {
         // The second call finds nothing left to collect.
         SetFromAchievementClaimReward(p, p.ach_info);
         // The argument is the pack's own record, so the first call must also take the claimed
         // amounts out of it. Otherwise this one would pay 30 coins and 2 talent points again.
         SetFromAchievementClaimReward(p, p.ach_info);
       },
       "coins+30(collect,achievement) coins=530 talents+2(collect,achievement) talents=8 "},
  };
  for (const auto& [merge, expected] : cases) {
    // Each case starts from the same numbers, whatever the case before did. The assignment must
    // leave the listener of ChangeResourceAction in place, because expected totals such as
    // "coins=600" come through it.
    pack = state();
    merge(pack);
    EXPECT_EQ(heard(), expected);
  }
}

TEST_F(Merges, UpgradeOnlyTheSlotThatThePlayerHasChosen) {
  // `es_armor_up_tokens` is a pair of amount and currency. With "tokens_gold" the 250 are a price
  // in gold tokens, and the price in plain tokens reads 0. The level for the boots in the same
  // answer must be left alone.
  SetFromUpgradeArmorSlot(
      pack, EquipmentType::armor,
      answer<UpgradeArmorSlotPack>(
          R"({"es_armor_level":5,"es_armor_health":100,"es_armor_health_upg":120,"es_armor_up_tokens":["250","tokens_gold"],"es_boots_level":9})"));
  EXPECT_EQ(pack.profile->GetLevelUpgradeArmor(EquipmentType::armor), "5");
  EXPECT_EQ(pack.profile->GetHealthUpgradeArmorNext(EquipmentType::armor), 120u);
  EXPECT_EQ(pack.profile->GetGoldTokenUpgradeArmor(EquipmentType::armor), 250u);
  EXPECT_EQ(pack.profile->GetTokenUpgradeArmor(EquipmentType::armor), 0u);
  EXPECT_EQ(pack.profile->GetLevelUpgradeArmor(EquipmentType::boots), "");
}

TEST_F(Merges, EmptyTheMines) {
  // The events name a place by its type from this setting: "baza_7" with the level for place 3,
  // but plain "main_baza" for place 4.
  LoadSetting<MapSettingData>(
      R"({"globalmap":[{"id":3,"type":"baza","level":7},{"id":4,"type":"main_baza","level":7}]})");
  // An answer without coins must leave the 25 coins in the mine.
  SetFromMapAllCollect(pack, answer<MapClaimAllPack>("{}"));
  EXPECT_EQ(pack.gm_data[0]->amount, 25u);
  heard();
  // The player gets the 40 coins that the server names, while analytics hears what lay in the
  // mine, here 25 at mine level 2. Place 4 was empty and isn't mentioned. The amount must be
  // reported before the mine is emptied, or the event would say 0.
  SetFromMapAllCollect(pack, answer<MapClaimAllPack>(R"({"coins_add":40})"));
  EXPECT_EQ(heard(), "coins+40(collect,premium_collect_map) coins=540 claim_all/baza_7//2/coins:25 ");
  EXPECT_EQ(pack.gm_data[0]->amount, 0u);
  // The price follows from the totals again, 400 - 540 = -140, so it depends on the 40 coins
  // collected above.
  SetFromUpgradeMine(pack, 4, answer<MapUpgradePack>(R"({"mine_upg_lvl":1,"coins":400,"capacity":90})"));
  EXPECT_EQ(heard(), "upgrade/main_baza/mining/1/coins:-140 coins-140(upgrade,map_mining) coins=400 ");
  EXPECT_EQ(pack.GetGmDatumById(4)->capacity, 90u);
}

TEST_F(Merges, CollectPathsAndPasses) {
  // Level 1 was collected before. The levels that are missing up to the present one follow, beginning with 0.
  SetFromCollectAll(pack, answer<TowerCollectAllPack>("{}"));
  // Missing levels are added at the end, so the list isn't sorted: 1 was there, then come 0 and 2.
  // Level 1 must not appear twice.
  EXPECT_EQ(pack.tower_data->PathCollectedAdept, (List<int32_t>{1, 0, 2}));
  EXPECT_TRUE(pack.tower_data->PathCollectedMaster.empty());

  constexpr int32_t noSuchLine = 2, level = 5;  // the path has only the lines 0 and 1, so nothing is collected
  SetFromCollectPath(pack, answer<TowerCollectPathPack>(R"({"path_exp":60})"), noSuchLine, level);
  EXPECT_EQ(pack.tower_data->PathCollectedAdept.size(), 3u);
  EXPECT_EQ(pack.tower_data->GetPachExpTime(), 60);

  pack.battlepass->level = 3;
  SetFromBattlepassCollectAll(pack, {});
  EXPECT_EQ(pack.battlepass->FreeLevels, (List<int32_t>{0, 1, 2, 3}));
  EXPECT_TRUE(pack.battlepass->AdvancedLevels.empty());

  // A level this high must take neither all memory nor a very long time.
  pack.tower_data->path_level = INT_MAX;
  // An int counter can't get past INT_MAX, so a loop that runs while it is `<= level` would have
  // no proper end. A list with one entry for each level would need gigabytes.
  pack.battlepass->level = INT_MAX;
  SetFromCollectAll(pack, {});
  SetFromBattlepassCollectAll(pack, {});
  EXPECT_TRUE(pack.battlepass->IsCollected(BattlePassType::free, 100));
}

// If an answer opens one free box more than the player had, the number must not wrap around to billions. An answer
// without a new damage must not change the damage of today's amp.
TEST_F(Merges, OpenTowerBoxes) {
  pack.tower_data->box_free_open = 1;
  pack.tower_data->tower_weekday = static_cast<int32_t>(DayType::sunday);
  pack.tower_data->tower_sunday = static_cast<int32_t>(TowerType::ice_stone);  // the amp that the player has chosen
  pack.tower_data->tower_amp_vals.t2 = 25;  // the damage of ice_stone, in per cent
  // The first box brings the count from 1 to 0, and the second must leave it there, because 0 - 1
  // in an unsigned number is a huge one.
  for (int i = 0; i < 2; ++i) SetFromTowerBoxOpen(pack, answer<TowerBoxOpenPack>("{}"), ChestOpenType::free);
  EXPECT_EQ(pack.tower_data->box_free_open, 0u);
  EXPECT_EQ(pack.tower_data->GetDamagePercent(TowerType::ice_stone), 0.25f);
}

TEST_F(Merges, RaiseTowerPerks) {
  // The numbers of the list aren't added up: after both calls the perk stands at the third one,
  // 1.2, and not at a sum such as 0.8 + 1.2 = 2.
  GlobalSettingData::Instance()->tower_perk_upgrade_vals = {0.5f, 0.8f, 1.2f};
  pack.SetTowerPerk(BonusesType::damage, 1);
  pack.SetTowerPerk(BonusesType::damage, 2);
  EXPECT_FLOAT_EQ(pack.TowerPerks[BonusesType::damage], 1.2f);
}

TEST_F(Merges, TakeAwards) {
  auto award = [](const char* json) {
    auto record = readAnswer<AwardItem>(json);
    record->Init();
    return record;
  };
  // Gives the award to the player and returns what was told about it. A price of 300 appears in
  // the event as "ruby:300", while a price of 0 leaves that place empty.
  auto take = [&](const char* json, CategoryType category = CategoryType::reward, int64_t price = 0) {
    auto taken = award(json);
    taken->RubyPrice = price;
    pack.SetAwards(*taken, category, ReasonType::none);
    return heard();
  };

  // Resources.
  EXPECT_EQ(take(R"({"type":"talent_pts","value":"2"})"), "talents+2(reward,none) talents=8 ");
  EXPECT_EQ(take(R"({"type":"arena_tickets","value":"2"})"), "tickets+2(reward,none) tickets=6 ");
  EXPECT_EQ(take(R"({"type":"valor_marks","value":"2"})"), "valor_marks+2(reward,none) valor_marks=2 ");

  // Items. If the player already owns an item with this id, the new one replaces it. Analytics counts all gadgets,
  // but other items only with a category.
  EXPECT_EQ(take(R"({"type":"gadget","data":{"id":"g1","keyword":"coil","rarity":"rare","level":3,"slot":"ice"}})",
                 CategoryType::buy, 300),
            "buy/gadget/gadget_coil_rare/3/ruby:300 ");
  pack.EquipGadget("", "g1");
  EXPECT_EQ(take(R"({"type":"gadget","data":{"id":"g1","keyword":"coil","rarity":"rare","level":4,"slot":"ice"}})",
                 CategoryType::none),
            "none/gadget/gadget_coil_rare/4/ ");
  ASSERT_EQ(pack.gadgets.size(), 1u);
  // Asks for the gadget by its slot. Level 4 shows that the slot doesn't hold on to the replaced
  // one with level 3.
  EXPECT_EQ(pack.GetEquipGadget(FigureType::ice)->level, 4);
  EXPECT_EQ(take(R"({"type":"jewelry","data":{"id":"j1","keyword":"tide","rarity":"common"}})"),
            "reward/equipment/equipment_tide_common/0/ ");
  EXPECT_EQ(take(R"({"type":"equipment","data":{"id":"e1"}})", CategoryType::none), "");
  EXPECT_EQ(pack.equipment.size(), 1u);

  // Boosters, skins and gloves. A skin is added only once. A skin without a name is "male".
  take(R"({"type":"booster","keyword":"paint","value":"3"})");
  EXPECT_EQ(pack.GetBooster("paint")->count, 4);
  take(R"({"type":"skin","value":"diver"})");
  take(R"({"type":"skin"})");
  take(R"({"type":"skin","value":"diver"})");
  EXPECT_EQ(pack.skins, "diver,male");
  // The value is the id of the glove here, not an amount.
  take(R"({"type":"gloves","value":"6"})");
  EXPECT_TRUE(pack.HasGlove(6));
  EXPECT_TRUE(IndicatorController::IsSignal<GlovesNewSignal>());
}

TEST_F(Merges, PremiumLastsItsWholeTimeAlsoIfAnOlderOneHasEnded) {
  AwardItem oneDay(AwardType::premium, 1);
  AwardItem twoDays(AwardType::premium, 2);
  // The clock must not stand at 0, or a mix-up of a duration with a point in time could stay
  // unnoticed.
  gameClock.advance(100);
  pack.SetAwards(oneDay, CategoryType::reward, ReasonType::none);
  EXPECT_EQ(pack.premium->GetExpTime(), 86400);

  // The first premium ended 100 seconds ago. The new one must count from now: added to the old
  // end, it would last only 172800 - 100 = 172700 seconds.
  gameClock.advance(86500);
  EXPECT_FALSE(pack.premium->HasPremium());
  pack.SetAwards(twoDays, CategoryType::reward, ReasonType::none);
  EXPECT_EQ(pack.premium->GetExpTime(), 2 * 86400);
}

TEST_F(Merges, AnArtifactGrowsThroughFiveLevelsHoweverManyLimitsAreConfigured) {
  pack.current_event->artifact_id = 3;
  auto& artifact = *pack.EventArtifact();
  auto take = [&](uint64_t pieces) {
    AwardItem award(AwardType::artifact_part, pieces);
    pack.SetAwards(award, CategoryType::reward, ReasonType::none);
  };

  // `limits` says how many pieces each level costs. An artifact has five levels, but the server may send fewer or
  // more than five numbers.
  for (const auto& limits : {List<int>{10, 20}, List<int>{10, 20, 40, 80, 150, 300}}) {
    GlobalSettingData::Instance()->artefacts_levels_limit = limits;

    // 4 + 10 = 14 pieces pay the first price of 10, which leads from -1 straight to level 1. The 4
    // that are left aren't enough for the next price, 20.
    artifact.lvl = -1;
    artifact.val = 4;
    take(10);
    EXPECT_EQ(artifact.lvl, 1);
    EXPECT_EQ(artifact.val, 4);

    // In the long list the step to level 5 costs the fifth number, 150. The short list has no
    // fifth number, and the step must work there as well.
    artifact.lvl = 4;
    artifact.val = 0;
    EXPECT_EQ(artifact.NextLevel(), 5);
    take(150);
    EXPECT_EQ(artifact.lvl, 5);
    // The long list has a sixth price, 300, which these pieces would pay exactly. The level must
    // stay at 5 nevertheless.
    take(300);
    EXPECT_EQ(artifact.lvl, 5);
    EXPECT_EQ(artifact.NextLevel(), 5);
  }
}

TEST_F(Merges, OnlyANewLevelOfAnArtifactIsAPrize) {
  // box.Init() gets no pack. It compares with the level in the shared state, so the test has to
  // set it there and not in `pack`.
  auto& main = *MainServerData::Own();
  main.current_event->artifact_id = 3;
  // Each entry holds the old level, the new level and the number of prizes. Reaching level 0 is no
  // prize, even from -1, and neither is a level that stays the same.
  for (auto [before, after, prizes] : {std::tuple{-1, 0, 0u}, {-1, 1, 1u}, {0, 0, 0u}, {2, 3, 1u}, {3, 3, 0u}}) {
    main.EventArtifact()->lvl = before;
    HuntBoxOpenPack box;
    box.artifact = {after, 5};
    box.Init();
    EXPECT_EQ(box.prize_ret.size(), prizes) << before << " " << after;
  }
  main.current_event->artifact_id = -1;
}

TEST_F(Merges, ChangeAClansRanks) {
  auto kicked = answer<ClansChangeRankPack>(R"({"kick":true})"),
       raised = answer<ClansChangeRankPack>(R"({"priv_lvl":2})");
  FromClanChangeRank(pack, raised);
  EXPECT_EQ(pack.clan->priv_lvl, 0) << "the player's own rank comes with his clan";
  pack.IsMy = false;
  FromClanChangeRank(pack, raised);
  EXPECT_EQ(pack.clan->RankType(), ClanRankType::SUPERVISOR);
  // A new rank may arrive after the kick, when there is no clan left to hold it. It must neither
  // fail nor bring the clan back.
  FromClanChangeRank(pack, kicked);
  FromClanChangeRank(pack, raised);
  EXPECT_FALSE(pack.HasClan());
  EXPECT_EQ(pack.GetResource(ResourceType::clan_tokens), 0u);
}

TEST_F(Merges, ASpinEventCountsItsOwnSpins) {
  auto spin = answer<SpinDoSpinPack>(R"({"free_spins":4})");
  pack.current_event->type_ = "spin";
  pack.current_event->keyword = "spin_moon";
  SetFromEventSpin(pack, spin, ChestOpenType::free);
  // The first answer brought the count to 4, and the claim adds 3. A free spin doesn't raise
  // `day_spins`.
  SetFromEventSpinClaim(pack, answer<SpinClaimPack>(R"({"add_free_spins":3})"));
  EXPECT_EQ(pack.spin_moon_event_data->free_spins, 7);
  EXPECT_EQ(pack.spin_moon_event_data->day_spins, 0);
  // No record belongs to this keyword. The spins then go to the player's general resource
  // `free_spins` and aren't lost.
  pack.current_event->keyword = "spin_unheard_of";
  SetFromEventSpin(pack, spin, ChestOpenType::free);
  EXPECT_EQ(pack.GetResource(ResourceType::free_spins), 4u);
}
