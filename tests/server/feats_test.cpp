// Tests that quests and achievements count what the player does.
#include "game/config/files/achievements_setting_data.h"
#include "game/config/files/quests_setting_data.h"
#include "game/core/find.h"
#include "game/progress/achievements/achievement_requests.h"
#include "game/progress/quests/quest_requests.h"
#include "tests/server/server_bed.h"

namespace {
struct ServerFeats : testing::Test, ServerBed {
  void request(const Text& path, const Form& form = {}) { EXPECT_EQ(refusal(path, form), "") << path; }
  // Fights with a hero who is strong enough to win without help.
  void fight(const Form& form = {}, const Text& path = "/battle/play/") {
    orders("set main.energy.count 30");
    begin(path, form);

    constexpr int64_t health = 1'000'000;
    battle().hero.health = health;
    battle().hero.full_health = health;
    myHealth = health;
    playOut(12);
  }
  void fightAt(int place) { fight({{"type", "globalmap"}, {"glo_id", std::to_string(place)}}); }
  uint64_t done(Feat feat) { return tally(server.player, feat, Period::ever); }
};
}  // namespace

// Does each thing that a player can do. Afterwards, every quest and every achievement must have counted
// something.
TEST_F(ServerFeats, EveryGoalIsMovedByPlaying) {
  // Buys and upgrades.
  orders("level 30|clan member|give ruby:20000;coins:90000;valor_marks:900;tickets:9;free_spins:1");
  orders("prize gadget:legendary");
  for (const char* chest : {"ruby_gadget", "ruby_equipment"}) request("/shop/buy_chest", {{"keyword", chest}});
  orders("set shop.videos 99");
  request("/shop/buy_chest", {{"keyword", "advert"}});
  for (const char* pack : {"1", "2", "3"}) request("/shop/buy_coins", {{"key", pack}});
  for (const char* booster : {"hammer", "paint", "aidkit", "shield", "battery", "rage", "clock"}) {
    orders("set main.profile.coins 90000");
    request("/shop/buy_booster", {{"keyword", booster}});
  }
  request("/hero/upgrade_health");
  request("/spin/do_spin", {{"method", "free"}});
  request("/arena/shop_buy", {{"keyword", "ruby"}});

  // Uses a booster, then draws a chain with a Wild (X9), which fits every colour.
  orders("board 1,1,X9,2,3,2,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3,4,5,4,5,4,5,2,3,2,3,2,3");
  begin();
  useBooster("rage");
  drawChain("0:0,1:0,2:0");
  request("/battle/exit");

  // Wins battles of all kinds.
  for (int stages = 0; stages < 3; ++stages) fight();
  fight({{"type", "tower"}});
  fight({{"id", "30"}}, "/battle/pvp_play");
  fightAt(9);
  orders("until visit takeover");
  fightAt(FindFirst(server.player.main.time_activities_new, &TimeActivity::type_, Text("takeover"))->glo_id);
  request("/globalmap/claim_base_coins", {{"id", "3"}});
  orders("duel");
  fight({}, "/battle/duel_play");

  // The feats that quests and achievements count.
  std::set<Text> needed;
  for (const auto& quest : config<QuestsSettingData>().items)
    if (quest->QuestType() != QuestType::none) needed.insert(quest->feat);
  for (const auto& achievement : config<AchievementsSettingData>().achievements)
    if (achievement->IsReady()) needed.insert(achievement->feat);

  std::set<Text> neverCounted;
  for (const auto& name : needed) {
    auto feat = enumOf<Feat>(name);
    bool isKnown = nameOf(feat) == name;
    if (!isKnown || done(feat) == 0) neverCounted.insert(name);
  }
  EXPECT_EQ(neverCounted, std::set<Text>{});
}

TEST_F(ServerFeats, AchievementsCountWhatThePlayerAlreadyHasButNoUpgradesOfJewelrySlots) {
  orders("seasoned");  // gives him all this, although he hasn't played
  auto answer = ask<AchievementPack>("/hero/achievements");
  answer->Init();
  constexpr int chaptersDone = 6, windmills = 41, clanJoined = 61;
  for (int id : {chaptersDone, windmills, clanJoined}) EXPECT_TRUE(answer->GetAchDataById(id)) << id;
  request("/hero/upgrade_jewelry_slot", {{"slot_type", "ring_1"}});
  EXPECT_EQ(done(Feat::upgrade), 0u);  // counts only upgrades of health and damage
}

TEST_F(ServerFeats, TheTenthChestHoldsItsGlovesAndAPackCountsAsTenChests) {
  orders("level 30|give ruby:3000");
  auto stars = [&] { return ask<MainPack>("/main")->GetGloves(7)->lvl; };
  for (int chests = 0; chests < 9; ++chests) request("/shop/buy_chest", {{"keyword", "predator"}});
  EXPECT_EQ(stars(), 0);
  request("/shop/buy_chest", {{"keyword", "predator"}});
  EXPECT_EQ(stars(), 1);
  request("/shop/buy_chest", {{"keyword", "predator"}, {"pack", "1"}});
  EXPECT_EQ(done(Feat::chest), 20u);  // ten single chests, and the pack
}

// Health and damage can each be upgraded up to the player's level. So this player has only two upgrades left, and
// the quest asks for three.
TEST_F(ServerFeats, NoQuestAsksForMoreUpgradesThanAreLeft) {
  constexpr int upgradeQuest = 6;
  orders("level 30|set main.profile.health_level 30|set main.profile.damage_level 28");
  for (int day = 0; day < 30; ++day) {
    orders("until day");
    for (const auto& quest : ask<QuestPack>("/quests")->data) EXPECT_NE(quest->qst_id, upgradeQuest);
  }
}

// The founder is still the only member of his clan, which is too few for duels.
TEST_F(ServerFeats, NoQuestAsksAClanForDuelsThatItCannotHave) {
  constexpr int duelQuest = 204;
  orders("level 30|clan founder|give ruby:5000");
  for (int deals = 0; deals < 30; ++deals)
    EXPECT_NE(ask<QuestChangeClanPack>("/quests/change_clan_quest")->data_clans.at(0)->qst_id, duelQuest);
}
