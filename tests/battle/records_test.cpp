// Tests how the battle reads the server's answers. The answers are written by hand.
#include <gtest/gtest.h>

#include "game/battle/battle_requests.h"
#include "game/battle/battle_send_server_data.h"
#include "game/board/fighters/hit_step.h"
#include "game/config/files/bots_setting_data.h"
#include "game/config/files/global_setting_data.h"
#include "tests/fresh_data.h"
#include "tests/load_setting.h"

namespace {
using enum FigureType;

class BattleRecords : public testing::Test {
 protected:
  BattleRecords() {
    LoadSetting<GlobalSettingData>(
        R"({"anomaly_secsys_noise_limit": 20, "battle_bonus_hit_count": {"X3": 2, "X5": 4, "X9": 8}})");
    LoadSetting<BotsSettingData>(R"({"items": [{"keyword": "toad", "type": "boss"}]})");
  }
  ~BattleRecords() override { ResetSingletons(); }

  // Lets the client read this text as the server's answer to a request. Returns the record that the client gets.
  template <class Request>
  static auto Receive(const Text& json) {
    EXPECT_TRUE(Request::Instance().Deserialize(json));
    return Request::GetReceive();
  }

  FreshData data;
};

// Returns the form as the client would send it, for example "type=globalmap&glo_id=7".
template <class Post>
Text Sent(const Post& post) {
  Text text;
  for (const auto& [name, value] : FormOf(&post, Post::type())) {
    if (!text.empty()) text += "&";
    text += name + "=" + value;
  }
  return text;
}

// Returns a mark for each action, for example "[F].[LK]". A hit has letters in brackets: F if it is the first
// one, L if it is the last one, K if it kills. Every other action is a ".".
Text Marks(const BattleStepPack& answer) {
  Text marks;
  for (const auto& action : answer.battle_arr) {
    const auto& hit = action->hitStep;
    if (!hit) {
      marks += ".";
      continue;
    }

    marks += "[";
    if (hit->isFirst) marks += "F";
    if (hit->isLast) marks += "L";
    if (hit->isKill) marks += "K";
    marks += "]";
  }
  return marks;
}
}  // namespace

TEST_F(BattleRecords, FormsLeaveOutEmptyFields) {
  EXPECT_EQ(Sent(BattlePost()), "");
  EXPECT_EQ(Sent(BattlePost(BattleType::globalmap, 7)), "type=globalmap&glo_id=7");
  EXPECT_EQ(Sent(BattlePost(BattleType::eventmap, "c3")), "type=eventmap&moo_key=c3");
  EXPECT_EQ(Sent(BattleBoosterPost("hammer", BattleType::none)), "keyword=hammer");
  EXPECT_EQ(Sent(BattleBoosterPost("paint", fire, ice, BattleType::hunt)), "keyword=paint&from=fire&to=ice&mode=hunt");
  EXPECT_EQ(Sent(BattleAutoVortexPost()), "mode=normal&blockage=0") << "these fields are never empty";
  EXPECT_EQ(Sent(BattleExitPost(BattleType::duel)), "mode=duel");
}

TEST_F(BattleRecords, BotsGetTheirResistancesByPlaceAndBossesTheirOwn) {
  auto pack =
      Receive<BattleSendServerData>(R"({"battle_data": {"bots": "newt,crab,toad", "resists": "fire", "fight_idx": 1,
      "health_opp": 50, "health_opp_max": 100, "boss_resist": "fire", "boss_resist2": "ice", "boss_resist_off": 1,
      "boss_double_dam": "beast", "booster_use_arr": ["hammer", "spoon", ""]}})");

  // `resists` lists the colour that each bot resists. Here only the first bot resists one. The last bot is the
  // boss, whose colours are in fields of their own. `boss_resist_off` switches off the first one that he resists.
  const auto& bots = pack->battle_data->Bots;
  ASSERT_EQ(bots.size(), 3);
  EXPECT_EQ(bots[0]->ResistTypes(), List<FigureType>{fire});
  EXPECT_TRUE(bots[1]->ResistTypes().empty());
  EXPECT_EQ(bots[2]->ResistTypes(), List<FigureType>{ice});
  EXPECT_TRUE(bots[2]->isBoss);
  EXPECT_EQ(bots[2]->DoubleDamage, beast);

  EXPECT_EQ(pack->GetBattleProgress(), 50) << "per cent: one and a half of three bots are beaten";
  EXPECT_EQ(pack->battle_data->GetBoosterUseArr(), List<BoosterType>{BoosterType::hammer});
}

TEST_F(BattleRecords, OneBossOrARivalTakesThePlaceOfTheBots) {
  auto hunt = Receive<BattleHuntPlayServerData>(
      R"({"battle_data": {"bots": "newt,crab", "boss_id": 2, "boss_key": "walrus", "boss_double_dam": "ice", "boss_double_dam_off": 1}})");
  ASSERT_EQ(hunt->battle_data->Bots.size(), 1);
  EXPECT_EQ(hunt->battle_data->Opponent()->skin, "walrus");
  EXPECT_EQ(hunt->battle_data->Opponent()->DoubleDamage, none);

  auto arena = Receive<BattlePVPSendServerData>(
      R"({"nick_opp": "Wren", "es_boots_vis_opp": 1, "battle_data": {"bots": "newt"}})");
  EXPECT_TRUE(arena->battle_data->Bots.empty());
  EXPECT_EQ(arena->battle_data->Opponent()->name, "Wren");
  EXPECT_TRUE(arena->battle_data->Opponent()->IsVisibility(EquipmentType::boots));
  EXPECT_FALSE(HasBattle(Receive<BattleDuelsPlayServerData>("{}")));
}

TEST_F(BattleRecords, AGadgetNeedsLessWithHelpAndIsListedOnceWhenItIsFull) {
  // Each gadget needs 10 figures. Ice needs one less because of a talent, and fire because of the clan. Then a boss
  // with two buffs multiplies all numbers by 2 * 2.
  GadgetsLoad load;
  load.SetMaxCharget(10, ice);
  load.AddClanBonuses({BonusesType::gadget_reload_fire});
  load.SetSlowRecovery(/*countBuffs=*/2, /*value=*/2);
  EXPECT_EQ((List<int>{load.GetMaxCharget(fire), load.GetMaxCharget(ice), load.GetMaxCharget(beast)}),
            (List<int>{36, 36, 40}));

  GadgetsLoad later;
  later.fire = later.beast = 36;
  load.Update(later);
  load.Update(later);
  EXPECT_EQ(load.FigureCharget(), List<FigureType>{fire}) << "the second update must not add the gadget again";
  load.Update(GadgetsLoad());
  EXPECT_TRUE(load.FigureCharget().empty());
}

TEST_F(BattleRecords, ATurnKnowsWhereItsAttacksBeginAndEnd) {
  auto won = Receive<BattleStepSendServerData>(
      R"({"battle_arr": [{"action": "hit_my", "effect": "X5"}, {"action": "hit_my", "effect": "ice"}, {"action": "you_win"}]})");
  EXPECT_EQ(Marks(*won), "[F][LK].");
  EXPECT_EQ(won->GetBattleResult(), BattleResult::win);

  // The first hit comes from a Wild ("X5"), which has no colour. So the hit has the colour of the whole chain. It
  // counts as one hit, and as 4 more by the settings above.
  EXPECT_EQ(won->battle_arr[0]->hitStep->lineType, ice);
  EXPECT_EQ(won->battle_arr[0]->HitCount, 1 + 4);

  auto rival = Receive<BattleStepPVPSendServerData>(
      R"({"battle_arr": [{"action": "hit_my"}, {"action": "hit_opp_gadget", "turn": 1},
      {"action": "hit_opp", "turn": 1}, {"action": "hit_opp", "turn": 1}, {"action": "hit_opp", "turn": 2}, {"action": "you_lose"}]})");
  EXPECT_EQ(Marks(*rival), "[FL][FL][F][L][FLK].");

  // Before the rival hits with a chain, the board shows how he draws it. Actions 2 and 4 are the first hits of his
  // two chains.
  EXPECT_TRUE(rival->battle_arr[2]->IsShowCharge && rival->battle_arr[4]->IsShowCharge &&
              !rival->battle_arr[3]->IsShowCharge);

  EXPECT_EQ(rival->GetBattleResult(), BattleResult::lose);
}

TEST_F(BattleRecords, ActionsOfOtherMomentsAreSortedOut) {
  auto turn = Receive<BattleStepSendServerData>(R"({"battle_arr": [{"action": "secsys_bar", "noise": 20},
      {"action": "hit_my", "buff_key": "boss_vortex"}, {"action": "my_buff", "buff_key": "soft_blocks_turn_destroy"},
      {"action": "boss_buff", "buff_key": "line_x_soft_blocks"}, {"action": "anomaly", "anomaly": 8, "mode": "scan"},
      {"action": "anomaly", "anomaly": 8, "mode": "refresh"}], "tower_box_loot": "coins:5;;ruby:2"})");
  EXPECT_EQ(Marks(*turn), "..") << "secsys_bar, and the anomaly's first action";

  // Each list holds the actions of one moment, for example the end of a turn.
  EXPECT_EQ(turn->BuffStartBossBattleArr.size(), 1u);  // boss_vortex
  EXPECT_EQ(turn->BuffEndTurnBattleArr.size(), 1u);    // soft_blocks_turn_destroy
  EXPECT_EQ(turn->BuffStartTurnBattleArr.size(), 1u);  // line_x_soft_blocks

  // The anomaly's second action also belongs to the end of the turn. After it comes an alarm, with the mode `kill`.
  // The answer lacks this alarm, but the client adds it, because "secsys_bar" shows a full noise bar.
  ASSERT_EQ(turn->AnomalyEndTurnBattleArr.size(), 2);
  EXPECT_EQ(turn->AnomalyEndTurnBattleArr[1]->SecSysMode(), SecSysMode::kill);

  EXPECT_EQ(turn->awards.size(), 2);
  EXPECT_TRUE(turn->items.empty());
}

TEST_F(BattleRecords, WhatARivalLeavesBecomesAwards) {
  auto turn = Receive<BattleGadgetPVPSendServerData>(R"({"valor_marks_add": 3, "pvp_awards": [
      {"key": "booster", "value": "hammer", "val": "0"}, {"key": "chest", "data": "[{\"type\": \"coins\", \"value\": \"70\"}]"}]})");
  List<Text> items;
  for (const auto& item : turn->items)
    items.push_back(nameOf(item->AwardType) + item->keyword + std::to_string(item->Value()));
  EXPECT_EQ(items, (List<Text>{"valor_marks3", "boosterhammer1", "coins70"}))
      << "an award without a number is one piece";
  EXPECT_TRUE(turn->isGadgetAttack);
}

// The damage and the coins of an attack are shared among its hits. If an attack does more damage than the opponent
// has health left, it brings additional coins. Only the hit that beats him and the later ones share these.
TEST(HitShares, AddUpToTheTotal) {
  constexpr int hits = 3;
  struct Case {
    uint64_t total;
    int firstPaidHit;  // the hits before this one get nothing; 0 if all hits get a share
    List<uint64_t> shares;
  };
  for (const auto& [total, firstPaidHit, shares] :
       List<Case>{{10, 0, {3, 3, 4}},
                  {1, 0, {0, 0, 1}},
                  {7, 2, {3, 4}},
                  {3'000'000'000'002, 0, {1'000'000'000'000, 1'000'000'000'000, 1'000'000'000'002}}}) {
    HitStep::DeltaVars split(total);
    split.indexOverkill = firstPaidHit;
    List<uint64_t> seen;
    for (int hit = std::max(firstPaidHit, 1); hit <= hits; ++hit) {
      split.CalculateDelta(hit, hits);
      seen.push_back(split.Get());
    }
    EXPECT_EQ(seen, shares);
    split.CalculateDelta(hits + 1, hits);
    EXPECT_EQ(split.Get(), 0);
  }
}
