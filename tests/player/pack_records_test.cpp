// Tests the records inside the player's state (times, awards, offers, clans), and what analytics gets about a
// battle.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/config/files/global_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/config/saves/battle_stat_data.h"
#include "game/config/saves/save_setting_data.h"
#include "game/hero/hero_answers.h"
#include "game/player/clan.h"
#include "game/player/energy_update_time.h"
#include "game/player/main_pack.h"
#include "game/shop/shop_answers.h"
#include "game/shop/shop_merges.h"
#include "tests/frames.h"
#include "tests/fresh_data.h"
#include "tests/load_setting.h"

namespace {
// The tests move the clock themselves, so none of them waits for real time. record() only reads
// the JSON; a test calls Init() or InitTimer() at the moment from which the time shall count.
class TimedRecords : public testing::Test, protected Frames {
 protected:
  ~TimedRecords() override { GlobalSettingData::Instance(nullptr); }
  template <class T>
  static Ptr<T> record(const char* json) {
    return readAnswer<T>(json);
  }
};
}  // namespace

// `expire` counts from Init(), not from the clock's zero. After 2.5 seconds 97.5 are left, which
// gives 98; one second later 96.5 gives 96, where rounding halves up would give 97. At the end
// -3.5 gives -4.
TEST_F(TimedRecords, RoundHalvesToTheEvenSecond) {
  gameClock.advance(10);
  auto premium = record<PremiumData>(R"({"expire":100})");
  premium->Init();
  for (auto [wait, left] : {std::pair(2.5, 98), {1.0, 96}, {100.0, -4}}) {
    gameClock.advance(wait);
    EXPECT_EQ(premium->GetExpTime(), left);
  }
  EXPECT_FALSE(premium->HasPremium());
  auto none = record<PremiumData>(R"({"expire":-5})");
  none->Init();
  EXPECT_EQ(none->expire, 0);
}

TEST_F(TimedRecords, RegenerateEnergy) {
  auto settings = GlobalSettingData::Instance();
  settings->android_energy_seconds_const = 300;
  settings->android_energy_state = true;
  // `stamp` and `now` are equal, so no time has passed on the server and the count starts at
  // exactly 3.
  auto energy = record<EnergyData>(R"({"count":3,"limit":10,"stamp":50,"now":50})");
  energy->InitTimer();

  // A point of energy comes back every 300 seconds, up to the limit.
  gameClock.advance(450);
  // 450 / 300 = 1.5 points have come back, and 3 + 1.5 = 4.5. GetEnergy() cuts this to 4 instead
  // of rounding, and the missing half point needs 0.5 * 300 = 150 seconds.
  EXPECT_EQ(energy->GetEnergyFloat(), 4.5f);
  EXPECT_EQ(energy->GetEnergy(), 4u);
  EXPECT_EQ(energy->GetExpNextEnegry(), 150);
  gameClock.advance(1e6);
  EXPECT_EQ(energy->GetEnergy(), 10u);

  // The player may have bought more energy than the limit.
  EXPECT_EQ(record<EnergyData>(R"({"count":12,"limit":10,"now":900})")->GetEnergy(), 12u);

  // The energy rises while the game runs, until it is full.
  auto pack = make<MainPack>();
  pack->energy = record<EnergyData>(R"({"count":8,"limit":10})");
  pack->energy->InitTimer();
  Text seen;
  pack->ChangeResourceAction.add([&](ResourceType, uint64_t total) { seen += std::to_string(total) + " "; });
  EnergyUpdateTime::Instance().Init(pack);
  // The 20 frames last 2000 seconds, enough for more than 6 points. Only 9 and 10 are told, each
  // once: a frame that completes no whole point tells nothing, and the limit ends the rise.
  for (int i = 0; i < 20; ++i) run(1, 100);
  EXPECT_EQ(seen, "9 10 ");

  BuyEnergyPack refill;
  // A quarter of a point is missing up to 13, and 0.25 * 300 = 75 seconds. Taking over only the
  // whole 12 points would start the countdown at 300 again.
  refill.energy = record<EnergyData>(R"({"count":12.75,"limit":20})");
  refill.energy->InitTimer();
  SetFromBuyEnergy(*pack, refill);
  EXPECT_EQ(pack->energy->GetExpNextEnegry(), 75) << "the countdown to the next point must go on";
}

TEST_F(TimedRecords, FillMines) {
  struct Case {
    const char* json;
    int32_t fullIn;
    const char* amount;  // after 10 seconds
  };
  // The first mine lacks 50 and gains 2 a second, so it is full in 25 seconds and holds 50 + 10 *
  // 2 = 70 after 10. Without a rate the second never fills, which INT32_MAX expresses. The third
  // already holds more than its capacity, so there is no time left to wait, but it still gains 0.1
  // * 10 = 1.
  for (const auto& [json, fullIn, amount] : {Case{R"({"amount":50,"capacity":100,"am_sec":2})", 25, "70"},
                                             {R"({"amount":50,"capacity":100})", INT32_MAX, "50"},
                                             {R"({"amount":9,"capacity":5,"am_sec":0.1})", 0, "10"},
                                             {"{}", 0, "0"}}) {
    auto mine = record<GmDatum>(json);
    mine->Init();
    EXPECT_EQ(mine->GetExpTime(), fullIn) << json;
    gameClock.advance(10);
    EXPECT_EQ(mine->GetAmount().text(), amount) << json;
  }
}

TEST_F(TimedRecords, StepThroughAnEvent) {
  // A pass needs two numbers, the type and the seconds, as in the call of InitEventPass() below.
  // Here there is only one.
  auto event = record<CurrentEvent>(
      R"({"state":"announce","start_date":1000,"end_date":5000,"ending_h":2,"exp_stamp":60,"event_pass":[2]})");
  event->Init();
  EXPECT_FALSE(event->HasDataEventPass()) << "the record of the pass is incomplete";
  Text states;
  for (int i = 0; i < 3; ++i) {
    // Each step also starts the time of the new state: 5000 - 1000 = 4000 seconds in progress,
    // then 2 hours = 7200 seconds for the ending.
    event->SetNexState();
    states += event->state + ":" + std::to_string(event->GetExpTime()) + " ";
  }
  EXPECT_EQ(states, "inprogress:4000 ending:7200 none:0 ");
  event->InitEventPass({2, 3600}, nullptr);
  EXPECT_EQ(event->PassType(), 2);
  gameClock.advance(3600);
  EXPECT_EQ(event->PassType(), 0);
}

TEST(AwardItem, FindsWhatItIs) {
  struct Case {
    const char* json;
    AwardType type;
    ResourceType resource;
    uint64_t value;
  };
  // The amount may come as a text or as a number. If it is missing or can't be read, like "x", it
  // is 1 and not 0. An item with an empty type is recognised by its data: a slot makes it a
  // gadget. Jewelry without readable data becomes `none`.
  for (const auto& [json, type, resource, value] : {
           Case{R"({"type":"coins","value":"250"})", AwardType::coins, ResourceType::coins, 250},
           {R"({"type":"coins","value":300})", AwardType::coins, ResourceType::coins, 300},
           {R"({"type":"stars"})", AwardType::stars, ResourceType::star, 1},
           {R"({"type":"talent_pts"})", AwardType::talent_pts, ResourceType::talents, 1},
           {R"({"type":"","data":{"slot":"ice"}})", AwardType::gadget, ResourceType::none, 1},
           {R"({"type":"equipment_rare","data":{"type":"boots"}})", AwardType::equipment, ResourceType::none, 1},
           {R"({"type":"jewelry"})", AwardType::none, ResourceType::none, 1},
           {R"({"type":"jewelry","data_arr":"[{\"id\":\"1\"}]"})", AwardType::jewelry, ResourceType::none, 1},
           {R"({"type":"jewelry","data_arr":"[{\"id"})", AwardType::none, ResourceType::none, 1},
           {R"({"type":"red_stone","value":"x"})", AwardType::amp_resource, ResourceType::none, 1},
       }) {
    auto award = readAnswer<AwardItem>(json);
    award->Init();
    EXPECT_EQ(award->AwardType, type) << json;
    EXPECT_EQ(award->ResourceType, resource) << json;
    EXPECT_EQ(award->Value(), value) << json;
  }
}

TEST(AwardItem, ReadsConfigurationTexts) {
  struct Case {
    const char* text;
    AwardType type;
    uint64_t value;
    const char* rarity;
  };
  // The part after the colon is an amount for resources and a rarity for equipment. A random item
  // counts once, and its rarity is "none" if the text gives none, while a bare "booster" has the
  // amount 0.
  for (const auto& [text, type, value, rarity] :
       {Case{"coins:500", AwardType::coins, 500, ""},
        {"booster", AwardType::booster, 0, ""},
        {"equipment:legendary", AwardType::equipment_random_legendary, 1, "legendary"},
        {"gadget", AwardType::gadget_random, 1, "none"},
        {"keys:3", AwardType::tower_keys, 3, ""}}) {
    auto award = AwardItem::GetFromConfigString(text);
    ASSERT_TRUE(award) << text;
    EXPECT_EQ(award->AwardType, type) << text;
    EXPECT_EQ(award->Value(), value) << text;
    EXPECT_EQ(award->data ? award->data->rarity : "", rarity) << text;
  }
  EXPECT_FALSE(AwardItem::GetFromConfigString("nothing:5"));
  EXPECT_FALSE(AwardItem::GetFromConfigString(""));
}

TEST(AwardItem, ComesInsideOfGoods) {
  auto awards = [](const char* json) {
    // `data` is JSON inside a text. It may be a list of awards or a single object that describes
    // one item. A text that isn't JSON, such as an HTML page, must give no awards and no error.
    auto goods = readAnswer<JsonDatum>(json);
    goods->Init();
    Text text;
    for (const auto& award : goods->GetAwards())
      text += nameOf(award->AwardType) + ":" + std::to_string(award->Value()) + (award->data ? award->data->what : "") +
              " ";
    return text;
  };
  EXPECT_EQ(awards(R"({"key":"chest","data":"[{\"type\":\"coins\",\"value\":\"10\"}]"})"), "coins:10 ");
  EXPECT_EQ(awards(R"({"key":"gadget_random","data":"{\"slot\":\"fire\"}"})"), "gadget:1gadget ");
  EXPECT_EQ(awards(R"({"key":"chest","data":"<html>"})"), "");
  EXPECT_EQ(awards(R"({"key":"coins","data":"[]"})"), "");
}

TEST(Offer, TellsWhatItContains) {
  auto offer = readAnswer<Offer>(
      R"({"buffer":"{\"gadget_tokens\":[{\"tokens\":5},{\"tokens\":8}],\"coins\":[{\"coins\":3},{\"coins\":4}],)"
      R"(\"items\":[{\"id\":\"a\"},{\"id\":\"b\"}],\"prev_items\":[{\"id\":\"new\",\"upg_item_id\":\"own\"}]}"})");
  offer->Init();

  // An offer should have only one amount of each. If there are more, the last tokens count, but the first coins.
  EXPECT_EQ(offer->GetResourceCount(ResourceType::gadget_tokens), 8u);
  EXPECT_EQ(offer->GetResourceCount(AwardType::coins), 3u);
  EXPECT_EQ(offer->GetItemData(5)->id, "b") << "an index beyond the end stands for the last item";
  EXPECT_EQ(offer->GetBuffer()->prev_items[0]->id, "own");
  // A buffer that can't be read acts like an empty offer: the amount is 0 and the item is null.
  auto broken = readAnswer<Offer>(R"({"buffer":"{"})");
  broken->Init();
  EXPECT_EQ(broken->GetResourceCount(AwardType::coins), 0u);
  EXPECT_FALSE(broken->GetItemData(0));
}

TEST(Offer, MayHoldSeveralUpgradesOfTheMine) {
  auto contents = readAnswer<OfferBuffer>(R"({"mainbase_mine_upg":[{},{}],"mainbase_capacity_upg":[{}]})");
  EXPECT_EQ(contents->mainbase_mine_upg.size(), 2u);
  EXPECT_EQ(contents->mainbase_capacity_upg.size(), 1u);
}

TEST(HeroSheet, HasAchievementsOnlyWhenTheAnswerHas) {
  // Null tells an answer without achievements from one whose rank is 0, so it must be checked
  // before the rank is read.
  EXPECT_FALSE(readAnswer<HeroPack>(R"({"hero_data":{}})")->hero_data.ach_info);
  EXPECT_EQ(readAnswer<HeroPack>(R"({"hero_data":{"ach_info":{"rank":3}}})")->hero_data.ach_info->rank, 3);
}

TEST(TalentData, KeepsAnEmptyTalentForEachBrokenEntry) {
  // The text is split at each comma, also at the last one, so there are four entries. Those that
  // can't be read stay in the list as 0/0, so the entries after them keep their positions.
  TalentData talents("7:2:helmet,x:y:,5:1,");  // "5:1" is broken, because an entry has three parts
  Text text;
  for (const auto& talent : talents.talentItems)
    text += std::to_string(talent->id) + "/" + std::to_string(talent->level) + "/" + talent->type + " ";
  EXPECT_EQ(text, "7/2/helmet 0/0/ 0/0/ 0/0/ ");
  talents.SetTalentProgress(7, 3, "");
  LoadSetting<TalentsSettingData>(R"({"items":[{"id":7,"state":"on"}]})");
  EXPECT_EQ(talents.GetTalentData(7)->level, 3);
}

TEST(Clan, ReadsRoomsAndEmblemAndAddsUpNewTokens) {
  auto clan = readAnswer<Clan>(
      R"({"name":"Möwen","rooms":"lab_2,lab_3,abc_2","emblem":"1,2,3,ff0000,#00ff00","clan_tokens":5})");
  clan->Init(true);
  EXPECT_EQ(clan->name, "MÖWEN");
  // The unknown room "abc_2" must do no harm. Of the two entries for the lab, 3 counts, and a room
  // that isn't listed has the index 0.
  EXPECT_EQ(clan->GetRoomIndex(ClanBuildType::lab), 3);
  EXPECT_EQ(clan->GetRoomIndex(ClanBuildType::gym), 0);
  EXPECT_TRUE(clan->HasRooms());
  EXPECT_EQ(clan->Emblem.GetString(), "1,2,3,#ff0000,#00ff00");

  // The tokens go from 5 to 3 and then to 8. The first step is spending and leaves the sum alone;
  // the second adds 8 - 3 = 5.
  clan->SetTokens(3);
  clan->SetTokens(8);
  EXPECT_EQ(clan->clan_tokens_all, 8u - 3u) << "spent tokens must not be subtracted";

  auto bare = readAnswer<Clan>(R"({"rooms":"fort_2"})");
  bare->Init(true);
  EXPECT_FALSE(bare->HasRooms());
}

// A battle that was cut short must be reported with what was known about it, never with the result of the battle
// before.
TEST(BattleStatData, KeepsWhatIsUnfinished) {
  Frames frames;
  FreshData data;
  LevelStartStatData start("loc1");
  start.SetLevelType(BattleType::pvp, "arena", "", 7);
  start.AddSpend(ResourceType::coins, 0);
  EXPECT_EQ(start.level_name + " " + start.value_spend, "loc1_7 free");

  // What the player does in the battle: chains of these lengths, boosters, gadgets, and rubies that he spends.
  auto level = make<LevelFinishStatData>(start);
  level->SetLevelType(BattleType::pvp, "arena", "", 7);
  // The report counts each kind: the chains 5, 3 and 3 become "3:2/5:1". Its order isn't the order
  // of use, since fire stands before electro, which was used first.
  for (int length : {5, 3, 3}) level->AddLine(length);
  for (auto booster : {BoosterType::rage, BoosterType::hammer, BoosterType::rage}) level->AddUseBooster(booster);
  level->AddSkill(FigureType::electro);
  level->AddSkill(FigureType::fire);
  level->SpendRuby(7);

  // The player wins the first stage after 63 seconds. The game is closed during the second stage.
  auto stage = make<StageFinishStatData>(start);
  stage->SetLevelType(BattleType::pvp, "arena", "", 7);
  stage->SetStartData(0, true);
  gameClock.advance(63.9);
  // Stages count from 0 in the call and from 1 in the report. The time is cut to whole seconds,
  // 63.9 to 63.
  stage->SetFinishData(-1, true, 5, 0, BattleResult::win);
  EXPECT_EQ(stage->stage_type + std::to_string(stage->stage_number) + " " + std::to_string(stage->time), "player1 63");
  stage->Clear();
  stage->SetStartData(1, false);

  // At the next start, the reports about the battle (`lData`) and about its stage (`sData`) are still there.
  SaveSettingData().LoadFromFile();
  auto save = SaveSettingData::Instance();
  ASSERT_TRUE(save->lData && save->sData);
  EXPECT_EQ(save->lData->result, "game_closed");
  EXPECT_EQ(save->lData->merge + " " + save->lData->booster_use_details + " " + save->lData->skill_use + " " +
                save->lData->spend,
            "3:2/5:1 rage:2/hammer:1 fire:1/electro:1 hard:7/soft:0");
  EXPECT_EQ(save->lData->booster_use_count, 3);
  // The first stage was won, but this report belongs to the second one, so "win" would be the
  // result of the wrong stage.
  EXPECT_EQ(save->sData->result, "game_closed");

  // A battle that has ended is no longer saved.
  level->SetFinishData(BattleResult::win, 90, 0);
  EXPECT_FALSE(SaveSettingData::Instance()->lData);
  // The instance is shared, so a later test must not find this battle in it.
  SaveSettingData::Instance(nullptr);
}
