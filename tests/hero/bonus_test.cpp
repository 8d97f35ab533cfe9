// Tests how health, damage and bonuses of a hero are computed from all that the player owns.
#include <gtest/gtest.h>

#include "game/config/app_settings.h"
#include "game/config/files/banners_setting_data.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/config/files/gloves_setting_data.h"
#include "game/config/files/perks_limit_setting_data.h"
#include "game/config/files/talents_setting_data.h"
#include "game/player/bonus_player.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"
#include "tests/load_setting.h"

namespace {
using enum BonusesType;

class Bonuses : public testing::Test {
 protected:
  Bonuses() {
    ResetSingletons();
    LoadSetting<GlobalSettingData>(
        R"({"battle_health_recovery_nextopp": 10, "jewelry_bonuses_by_slot_level": [1, 5, 10],
        "jewelry_slot_upgrade_damage_prcnt_from_level": 5, "tower_amps_list": [{"res": "red_stone", "amp": "line_damage_fire"}]})");
    LoadSetting<PerksLimitSettingData>(
        R"({"items": [{"keyword": "health", "value": "50"}, {"keyword": "health", "value": "900"},
        {"keyword": "damage", "value": "0"}, {"keyword": "dodge", "value": "many"}, {"keyword": "crit_chance", "value": "30"},
        {"keyword": "block", "value": "100"}, {"keyword": "healing_between", "value": "25"}, {"keyword": "health_boots", "value": "100"},
        {"keyword": "line_damage_fire", "value": "100"}, {"keyword": "pvp_opp_health_reduction", "value": "200"},
        {"keyword": "pvp_opp_crit_chance_reduction", "value": "40"}]})");
    LoadSetting<GlovesSettingData>(
        R"({"items": [{"id": 6, "status": "off", "bonus1": "block", "values1": "4,7,10"}]})");
    LoadSetting<BannersSettingData>(
        R"({"items": [{"id": 2, "bonus": "block", "value1": 2, "value2": 4, "value3": 6}]})");
    LoadSetting<ClanFortSettingData>(
        R"({"items": [{"keyword": "gym_1", "perk": "block:1"}, {"keyword": "gym_2", "perk": "block:2"},
        {"keyword": "gym_3", "perk": "block:4"}]})");
    LoadSetting<TalentsSettingData>(
        R"({"items": [{"id": 5, "state": "on", "values": "3,6,x"}, {"id": 7, "state": "off", "values": "9"},
        {"id": 14, "state": "on", "values": "20"}, {"id": 22, "state": "on", "values": "30"}]})");
  }
  ~Bonuses() override { ResetSingletons(); }

  // Returns a hero who has 1000 health and 100 damage without any items.
  static BonusPlayer Hero(const Text& owns, const Text& profile = "") {
    auto main = readAnswer<MainPack>(fmt::format(R"({{"profile": {{{} "health": 1000, "damage": 100}} {} {}}})",
                                                 profile, owns.empty() ? "" : ",", owns));
    main->Init();
    main->clan->Init(false);
    main->BonusPlayer->Init(*main);
    return *main->BonusPlayer;
  }
};

Text Perk(const char* keyword, int value) {
  return fmt::format(R"("tower_perks": [{{"keyword": "{}", "value": {}}}])", keyword, value);
}

// Returns a ring in the second slot for rings, with four bonuses: 1, 2, 4 and 8. They count only if the ring is
// legendary. The first three also need a slot of the levels 1, 5 and 10.
Text Ring(const char* rarity) {
  return fmt::format(
      R"("jewelry": [{{"type": "ring", "slot": "ring_2", "is_wearing": true, "damage": 40, "rarity": "{}", "bonuses": {}}}])",
      rarity,
      R"({"vars": [{"name": "block", "value": 1}, {"name": "block", "value": 2}, {"name": "block", "value": 4},
                                          {"name": "block", "value": 8}]})");
}

Text Boots(const char* rarity, bool isWorn = true) {
  return fmt::format(
      R"("equipment": [{{"type": "boots", "health": 105, "rarity": "{}", "is_wearing": {}, "bonuses": {}}}])", rarity,
      isWorn, R"({"vars": [{"name": "block", "value": 3}]})");
}
}  // namespace

// Each case has a hero who owns one thing that gives a bonus. The constructor of `Bonuses` sets the value of each
// thing, and the cap of each bonus, which is the highest value that the bonus can reach.
TEST_F(Bonuses, AreSummedFromAllThatHeHasAndCapped) {
  const struct {
    const char* what;
    Text owns, profile;  // members of his state and of his profile, as JSON
    BonusesType bonus;
    double expected;
  } cases[] = {
      {"above the first of two caps", Perk("health", 80), "", health, 50},
      {"under its cap", Perk("health", 30), "", health, 30},
      {"a cap of 0", Perk("damage", 30), "", damage, 0},
      {"a cap that is no number", Perk("dodge", 30), "", dodge, 0},
      {"without a cap", Perk("reflection", 30), "", reflection, 0},
      {"healing starts from the setting", Perk("healing_between", 5), "", healing_between, 15},
      {"and is capped with it", Perk("healing_between", 20), "", healing_between, 25},
      {"worn equipment", Boots("common"), "", block, 3},
      {"equipment in the bag", Boots("common", false), "", block, 0},
      {"a worn gadget",
       R"("gadgets": [{"slot": "ice", "is_wearing": true, "bonuses": {"vars": [{"name": "block", "value": 2.5}]}}])",
       "", block, 2.5},
      {"a legendary jewel in a slot of level 7", Ring("legendary"), R"("js_ring_2_level": 7,)", block, 1 + 2 + 8},
      {"in a slot of level 0, beside one of level 10", Ring("legendary"), R"("js_ring_1_level": 10,)", block, 8},
      {"a rare jewel", Ring("rare"), R"("js_ring_2_level": 10,)", block, 0},
      {"gloves beyond three stars", R"("gloves": [{"id": 6, "lvl": 5}])", "", block, 10},
      {"gloves without a star", R"("gloves": [{"id": 6, "lvl": 0}])", "", block, 0},
      {"banners", R"("banners": [{"id": 2, "lvl": 2}, {"id": 99, "lvl": 3}])", "", block, 4},
      {"a banner without a star", R"("banners": [{"id": 2, "lvl": 0}])", "", block, 0},
      {"all levels of a room", R"("clan": {"id": "1", "rooms": "gym_2"})", "", block, 1 + 2},
      // The game knows by the id what a talent does: 5 adds `block`, and 7 adds `crit_chance`.
      {"a talent", R"("tal_data": "5:2:")", "", block, 6},
      {"a talent whose value is no number", R"("tal_data": "5:3:")", "", block, 0},
      {"a talent that is off", R"("tal_data": "7:1:")", "", crit_chance, 0},
      {"an amp of the tower", R"("tower_data": {"tower_amp_vals": {"t1": 25}})", "", line_damage_fire, 25},
  };
  for (const auto& [what, owns, profile, bonus, expected] : cases)
    EXPECT_EQ(Hero(owns, profile).GetBonus(bonus), expected) << what;
}

TEST_F(Bonuses, MakeFullHealthAndDamage) {
  // Without any items, the hero has 1000 health and 100 damage. The boots have 105 health, and their slot adds 100.
  // So he has 1205 health with them.
  const Text slot = R"("es_boots_health": 100,)";
  const struct {
    const char* what;
    Text owns, profile;
    uint64_t health, damage;
  } cases[] = {
      {"nothing", "", "", 1000, 100},
      {"an upgraded slot that is empty", "", slot, 1000, 100},
      // 1205 and 50 %
      {"halves go up", Boots("common") + "," + Perk("health", 50), slot, 1808, 100},
      // 1205, and 100 % of the 205 from the boots and their slot
      {"the slot's own bonus", Boots("common") + "," + Perk("health_boots", 100), slot, 1410, 100},
      // 1205, and 20 % and 30 % of these 205
      {"talents for legendary and for chosen pieces", Boots("legendary") + R"(, "tal_data": "22:1:,14:1:boots")", slot,
       1308, 100},
      {"neither", Boots("rare") + R"(, "tal_data": "22:1:,14:1:helmet")", slot, 1205, 100},
      // 100 and the ring's 40, with 5 % more for each of the slot's 10 levels
      {"a rare jewel with its slot", Ring("rare"), R"("js_ring_2_level": 10,)", 1000, 160},
      {"a curse stops at 0", Perk("health", -150), "", 0, 100},
  };
  for (const auto& [what, owns, profile, health, damage] : cases) {
    auto hero = Hero(owns, profile);
    EXPECT_EQ(hero.FullHealth(), health) << what;
    EXPECT_EQ(hero.FullDamage(), damage) << what;
  }
}

TEST_F(Bonuses, AreLoweredByAnOpponent) {
  for (auto [reduction, left] : {std::pair{150, 0u}, {25, 750u}, {-10, 1000u}}) {
    auto hero = Hero("");
    hero.SetEnemyBonus(Hero(Perk("pvp_opp_health_reduction", reduction)));
    EXPECT_EQ(hero.FullHealth(), left) << reduction;
  }
  for (auto [own, reduction, left] : {std::tuple{20, 25, 0}, {20, 5, 15}, {80, 5, 25}}) {
    auto hero = Hero(Perk("crit_chance", own));
    hero.SetEnemyBonus(Hero(Perk("pvp_opp_crit_chance_reduction", reduction)));
    EXPECT_EQ(hero.GetBonus(crit_chance), left) << own << " against " << reduction;
  }
}

TEST_F(Bonuses, ChangeForOneFight) {
  auto hero = Hero("");
  hero.ArenaAddHD(20);
  EXPECT_EQ(hero.ChangeHealth(), 1200u);
  EXPECT_EQ(hero.ChangeDamage(), 120u);
  hero.ClearChangeHD();
  EXPECT_EQ(hero.ChangeHealth(), 1000u);

  // If nothing is left, the hero counts as unchanged, and has his full health.
  for (auto [weakened, shown] : {std::pair{30, 700u}, {100, 1000u}, {150, 1000u}}) {
    hero.ArenaSubHD(weakened);
    EXPECT_EQ(hero.ChangeHealth(), shown) << weakened;
  }
}
