// Tests how the client reads the state of the hunt from the server's answers.
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "game/events/calendar/calendar_request.h"
#include "game/events/hunt/hunt_answers.h"

namespace {
// Fills a pack from JSON as an answer of the server would. `Init` runs only for the packs that
// have one, and only after the fields are filled.
template <class Pack>
Ptr<Pack> Read(const char* json) {
  auto pack = make<Pack>();
  readData(json, *pack);
  if constexpr (requires { pack->Init(); }) pack->Init();
  return pack;
}

// Writes each buff as "name:count " in the order of `Buffs`. The space after the last one belongs
// to the expected texts, too.
Text BuffsOf(const HuntPack& hunt) {
  Text text;
  for (const auto& [type, count] : hunt.Buffs) text += fmt::format("{}:{} ", nameOf(type), count);
  return text;
}

// A state in the middle of a run, with flaws in its lists: a count that is no number ("dodge:x"),
// an unknown buff, repeated entries, and empty entries before ";" and ",".
constexpr const char* midway =
    R"({"boss_id":4,"no_attempt":true,"event_expired":true,"my_buffs":"dodge:2;health:1;dodge:x",
  "boss_buffs":"boss_damage;unheard_of;boss_damage","null_buffs":";boss_damage","weakings":"boss_health_reduction:1;null_buff:7;boss_health_reduction:3",
  "rnd_buffs":"block;damage;block","rnd_select":",0","boss_dynamic_loot":{"boss_4":{"coins_dollar":640}}})";
}  // namespace

TEST(HuntState, ReadsItsLists) {
  auto hunt = Read<HuntPack>(midway);
  // The broken "dodge:x" comes after "dodge:2" and must not change its count.
  EXPECT_EQ(BuffsOf(*hunt), "dodge:2 health:1 ");
  EXPECT_EQ(hunt->BossBuffs().size(), 2u) << "only the unknown buff must be left out";
  // The list names this weakening with 1 and later with 3. The result is 3, so the two are not
  // added up to 4.
  EXPECT_EQ(hunt->GetBossWeakingCount(DebuffBossType::boss_health_reduction), 3);
  EXPECT_EQ(hunt->GetBossWeakingCount(DebuffBossType::boss_damage_reduction), 0);
  EXPECT_EQ(hunt->GetBossWeakingCount(DebuffBossType::null_buff), 1) << "only the list `null_buffs` counts, with one";
  // The loot is looked up under "boss_4" and "coins_dollar". A boss or an award that isn't listed
  // gives 0.
  EXPECT_EQ(hunt->GetValueLoot(AwardType::coins, 4), 640u);
  EXPECT_EQ(hunt->GetValueLoot(AwardType::coins, 11), 0u);
  EXPECT_EQ(hunt->GetValueLoot(AwardType::ruby, 4), 0u);
}

// The player is offered the buffs "block;damage;block", and has already taken the first one.
TEST(HuntState, ABuffThatIsOfferedTwiceCanBeTakenTwice) {
  auto hunt = Read<HuntPack>(midway);
  hunt->SetFromSelectBuff(PlayerBuffType::block);
  // `block` is offered at 0 and 2. Since "rnd_select" already holds 0, this pick must take 2.
  EXPECT_EQ(hunt->RandomSelect(), (List<int>{0, 2}));
  EXPECT_EQ(BuffsOf(*hunt), "dodge:2 health:1 block:1 ");
}

TEST(HuntState, JoiningAgainStartsClean) {
  auto hunt = Read<HuntPack>(midway);
  // The old state has both flags set and its lists filled, so the checks below fail if joining
  // leaves one of them as it was.
  hunt->SetFromJoin(*Read<HuntJoinPack>(R"({"boss_id":1,"exp_time":500,"rnd_buffs":"damage;dodge"})"));
  EXPECT_FALSE(hunt->event_expired || hunt->no_attempt);
  EXPECT_TRUE(hunt->Buffs.empty() && hunt->RandomSelect().empty() && hunt->NullBuffs().empty());
  EXPECT_EQ(hunt->GetBossWeakingCount(DebuffBossType::boss_health_reduction), 0);
  EXPECT_EQ(hunt->GetExpTime(), 500);
}

TEST(HuntState, CountsBoxesByTheWayTheyWereOpened) {
  auto hunt = Read<HuntPack>(R"({"free_open":1})");
  // Opens the boxes 0, 1 and 2, each in another way. None of them may use up the free box.
  for (int index = 0; auto way : {ChestOpenType::ads, ChestOpenType::ruby, ChestOpenType::pack})
    hunt->SetFromOpenChest(index++, way);
  EXPECT_TRUE(hunt->HasFreeBox());
  hunt->SetFromOpenChest(5, ChestOpenType::free);
  EXPECT_FALSE(hunt->HasFreeBox());
  // Of the four boxes, only the one opened for an ad raises these two counters.
  EXPECT_EQ(std::pair(hunt->box_ads_cnt, hunt->box_ads_day_cnt), std::pair(1, 1));
  EXPECT_EQ(hunt->GetOpenedIndexes(), (List<int>{0, 1, 2, 5}));
}

// The server really spells a field "gagdet_item".
TEST(CalendarAnswer, ListsItsPresentsInOneOrder) {
  // The fields stand in exactly the reverse of the expected order, so the order of the awards
  // can't come from the answer.
  auto answer =
      Read<CalendarAdventCollectPack>(R"({"gagdet_item":{"id":"7","keyword":"kettle"},"equipment_tokens_add":6,
    "arena_tickets_add":5,"ruby_add":4,"gadgets_tokens_add":3,"booster_add":"hammer","coins_add":2})");
  Text kinds;
  for (const auto& award : answer->Awards) kinds += nameOf(award->AwardType) + " ";
  EXPECT_EQ(kinds, "coins booster gadget_tokens ruby tickets equipment_tokens gadget ");
  // A gadget without fields and a booster without a name must not become awards.
  EXPECT_TRUE(Read<CalendarAdventCollectPack>(R"({"gagdet_item":{},"booster_add":""})")->Awards.empty());
}
