// Tests the player's whole state: how it is prepared, and that no answer of the server can break it.
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/json.h"
#include "game/config/files/global_setting_data.h"
#include "game/player/clan.h"
#include "game/player/global_stat_data.h"
#include "game/player/main_pack.h"

namespace {
// Stays null if readAnswer() gives no pack. The tests below dereference the result at once, so
// they need JSON that can be read.
Ptr<MainPack> read(const Text& json) {
  auto pack = readAnswer<MainPack>(json);
  if (pack) pack->InitMy();
  return pack;
}

// Writes the boosters in the pack's own order, so a comparison checks the order too. A discounted
// booster with count 1 and discount count 2 becomes "rage:1!2 ".
Text boosterList(const MainPack& pack) {
  Text text;
  for (const auto& booster : pack.boosters)
    text += booster->keyword + ":" + std::to_string(booster->count) +
            (booster->IsDiscount ? "!" + std::to_string(booster->CountDiscount) : "") + " ";
  return text;
}
}  // namespace

TEST(MainPack, CompletesBoosters) {
  EXPECT_EQ(boosterList(*read("{}")),
            "none:0 hammer:0 paint:0 battery:0 aidkit:0 vortex:0 clock:0 shield:0 rage:0 hunt_shield:0 ");
  // Boosters from the answer keep their places at the front. The missing ones follow with count 0,
  // in the order of the empty answer above.
  auto pack = read(
      R"({"boosters":[{"keyword":"hammer","count":3},{"keyword":"rage","count":1}],"booster_discount_keyword":"rage","bd_day_count":2})");
  EXPECT_EQ(boosterList(*pack),
            "hammer:3 rage:1!2 none:0 paint:0 battery:0 aidkit:0 vortex:0 clock:0 shield:0 hunt_shield:0 ");
}

TEST(MainPack, GathersTopAwards) {
  auto pack = read(
      R"({"top_wins":[{"keyword":"wins","ruby":5,"tal_pcs":2},{"type":"talent_point_add","ruby":7,"value":3},{"type":"top_win","value":9}],
                      "clan":{"id":"4","top_tokens_week_place":3}})");
  Text awards;
  // The rubies of two entries are added up: 5 + 7 = 12.
  for (const auto& award : pack->TopAwards)
    awards += nameOf(award->AwardType) + ":" + std::to_string(award->Value()) + " ";
  EXPECT_EQ(awards, "ruby:12 tal_pcs:2 talent_pts:3 ") << "a `value` is an award only with the type talent_point_add";
  EXPECT_TRUE(pack->TopAwards[1]->IsHowSubResource);
  // The answer lists three wins. The fourth is made from the clan's `top_tokens_week_place`.
  ASSERT_EQ(pack->top_wins.size(), 4u);
  EXPECT_EQ(pack->top_wins[3]->TopType(), TopType::tokens_week);
  EXPECT_EQ(pack->top_wins[3]->place, 3);
}

TEST(MainPack, AddsTheJewelrySlotsDamage) {
  GlobalSettingData::Instance()->jewelry_slot_upgrade_damage_prcnt_from_level = 2.5f;
  // Level 3 at 2.5 percent per level gives 7.5 percent. 150 yields 11.25, expected as 11, and 100
  // yields 7.5, expected as 8. So neither cutting off nor always rounding up would pass.
  for (auto [damage, expected] : {std::pair(150, 11), {100, 8}}) {
    auto pack = read(R"({"profile":{"js_ring_2_level":3},"jewelry":[{"is_wearing":true,"slot":"ring_2","damage":)" +
                     std::to_string(damage) + "}]}");
    EXPECT_EQ(pack->profile->GetDamageUpgradeJewelry(JewelrySlotType::ring_2), static_cast<uint64_t>(expected));
  }
  // The settings are shared by the whole process, so the 2.5 must not remain for later tests.
  GlobalSettingData::Instance(nullptr);
}

TEST(MainPack, DropsUnknownActivities) {
  auto pack = read(R"({"time_activities_new":[{"glo_id":1,"type":"gold_mine"},{"glo_id":2,"type":"disco"}]})");
  ASSERT_EQ(pack->time_activities_new.size(), 1u);
  EXPECT_EQ(pack->GetTimeActiveById(1)->ChestType(), ChestType::gold_mine);
}

// A refresh changes the state in place. So pointers to the state stay valid, and its listeners stay subscribed.
TEST(MainPack, IsRefreshedInPlace) {
  MainPack state;
  uint64_t coins = 0;
  // Subscribes before the assignment below. If that replaced the listeners, `coins` would stay 0
  // instead of reaching 70 + 5.
  state.ChangeResourceAction.add([&](ResourceType, uint64_t total) { coins = total; });
  auto fresh = readAnswer<MainPack>(R"({"profile":{"coins":70}})");
  state = std::move(*fresh);
  state.InitMy();
  state.AddResource(ResourceType::coins, 5, CategoryType::none, ReasonType::none);
  EXPECT_EQ(coins, 75u);
}

namespace {
// Calls what the screens call right after the player's state has been loaded. None of it may throw, whatever the
// server has sent.
void use(const Ptr<MainPack>& pack) {
  for (auto type : valuesOf<ResourceType>()) {
    pack->AddResource(type, 3, CategoryType::none, ReasonType::none);
    pack->SetResource(type, pack->GetResource(type), CategoryType::none, ReasonType::none);
  }
  pack->WearingGloves();
  pack->EventGloves();
  pack->EventBanner();
  pack->EventArtifact();
  pack->EqipedBanner();
  pack->GetWearingEquipment(true);
  pack->HasEventGlovesMaxLevel();
  pack->ServerTime();
  // From here on, members are dereferenced unchecked, so InitMy() must leave them non-null even if
  // the answer says null. Only `energy` may be absent.
  pack->current_event->HasEventPass();
  pack->current_event->SetNexState();
  pack->advent->GetExpDayTime();
  pack->tower_data->HasAdeptCollect();
  pack->tower_data->HasMasterCollect();
  pack->tower_data->SetProgress(1, 2);
  pack->battlepass->HasAwards();
  pack->duel->IsOnStatus();
  for (const auto& mine : pack->gm_data) {
    mine->GetExpTime();
    mine->GetAmount();
  }
  if (pack->energy) pack->energy->GetExpNextEnegry();
  GlobalStatData().SetMain(pack);
}

// Calls visit(before, after) for every member at any depth, so that the test can try all values for it. `before`
// and `after` are the JSON around the value. For the level in the player's profile, they are
// `{"profile":{"level":` and `}}`.
void eachMember(const Type& type, const Text& before, const Text& after, const auto& visit) {
  if (type.kind == Type::maybe) return eachMember(type.element(), before, after, visit);
  // `after` grows at its front, because the innermost bracket closes first. A field `ruby` in the
  // list `top_wins` gets `{"top_wins":[{"ruby":` and `}]}`.
  if (type.kind == Type::list) return eachMember(type.element(), before + "[", "]" + after, visit);
  // Plain values end the recursion; the caller has already visited them as fields. Nothing else
  // limits the depth, so a record that contains itself would recurse endlessly.
  if (type.kind != Type::record) return;

  // Inherited fields lie in the same JSON object, so the surrounding text stays unchanged.
  if (type.base) eachMember(*type.base, before, after, visit);
  for (const auto& field : type.fields) {
    Text beforeValue = before + "{\"" + field.name + "\":";
    Text afterValue = "}" + after;
    visit(beforeValue, afterValue);
    eachMember(field.type(), beforeValue, afterValue, visit);
  }
}
}  // namespace

TEST(MainPack, SurvivesEveryAnswer) {
  size_t answers = 0;
  eachMember(typeOf<MainPack>(), "", "", [&](const Text& before, const Text& after) {
    // Besides wrong types, these include the limits of signed and unsigned 64-bit integers, and a
    // number too large for either. Each answer sets one member only and leaves out its siblings.
    for (const char* value : {"null", "true", "7", "-1", "-9223372036854775808", "18446744073709551615", "1e300", "0.5",
                              "\"\"", "\"1:2,x:y,,-3\"", "\"2147483647\"", "[]", "[null,[],{},\"1\",-1]", "{}"}) {
      auto json = before + value + after;
      // Calls readAnswer() instead of read(), so that InitMy() runs inside the check below and a
      // failure names its JSON.
      auto pack = readAnswer<MainPack>(json);
      // A failure leaves only this lambda: the member's other values are skipped, but the walk
      // goes on.
      ASSERT_TRUE(pack) << json;
      EXPECT_NO_THROW({
        pack->InitMy();
        use(pack);
      }) << json;
      ++answers;
    }
  });
  // Guards against a walk that finds too little and passes without testing. With 14 values per
  // member, it takes at least 358 members: 358 * 14 = 5012.
  EXPECT_GT(answers, 5000u);
}
