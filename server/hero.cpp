#include "server/hero.h"

#include "game/hero/hero_requests.h"
#include "server/common.h"

using StringExtensions::ToUlong;

namespace {
constexpr uint64_t firstHealth = 400, healthPerLevel = 70;
constexpr uint64_t firstDamage = 54, damagePerLevel = 12;
constexpr uint64_t slotValuePerLevel = 15;  // the health or damage that each level of a slot adds
constexpr uint64_t goldenFrom = 20;        // the first slot level whose upgrade costs golden tokens

// Returns the price for raising a slot from this level to the next, and the currency. From the level `goldenFrom`
// on, every second upgrade costs golden tokens. The others still cost plain tokens, so that the player has a use
// for both.
List<Text> slotPrice(uint64_t level) {
  if (level < goldenFrom) return {std::to_string(10 + 2 * level), "tokens"};

  bool isGolden = level % 2 == goldenFrom % 2;
  if (isGolden) return {std::to_string(level + 2 - goldenFrom), "tokens_gold"};
  return {std::to_string(level * level / 2), "tokens"};
}

// Calculates the values of a slot from its level: the health or damage that the slot adds (`value`), the same
// after the next upgrade (`next`), and the price of this upgrade.
void updateSlot(Text& level, uint64_t& value, uint64_t& next, List<Text>& price) {
  uint64_t reached = ToUlong(level);
  level = std::to_string(reached);         // a new player's empty text becomes "0"
  value = slotValuePerLevel * reached;
  next = value + slotValuePerLevel;
  price = slotPrice(reached);
}

// Takes the price from the player's coins. If he doesn't have enough, the client lets him watch a video instead, up
// to `adsADay` times a day. The request doesn't mention the video, so the server concludes it from the missing
// coins.
void payOrWatchVideo(Profile& hero, uint64_t price, int32_t& adsToday, int adsADay) {
  if (hero.coins >= price) hero.coins -= price;
  else if (adsToday < adsADay) ++adsToday;
  else throw Refusal("no_coins");
}

// Raises the hero's health or damage by one level. `level` is the hero's `health_level` or `damage_level`.
void upgrade(GameServer& server, Text& level, uint64_t price, int32_t& adsToday, int adsADay) {
  auto& hero = *server.player.main.profile;
  auto reached = ToUlong(level);
  if (reached >= static_cast<uint64_t>(hero.level)) throw Refusal("low_level");

  payOrWatchVideo(hero, price, adsToday, adsADay);
  level = std::to_string(reached + 1);
  updateHero(hero);
  count(server, Feat::upgrade);
}
}  // namespace

void updateHero(Profile& hero) {
  uint64_t health = ToUlong(hero.health_level);
  hero.health = firstHealth + healthPerLevel * health;
  hero.health_upgraded = hero.health + healthPerLevel;
  hero.health_up_coins = 5 * health * health + 10 * health + 10;

  uint64_t damage = ToUlong(hero.damage_level);
  hero.damage = firstDamage + damagePerLevel * damage;
  hero.damage_upgraded = hero.damage + damagePerLevel;
  hero.damage_up_coins = 5 * damage * damage + 25 * damage + 40;

  updateSlot(hero.es_helmet_level, hero.es_helmet_health, hero.es_helmet_health_upg, hero.es_helmet_up_tokens);
  updateSlot(hero.es_armor_level, hero.es_armor_health, hero.es_armor_health_upg, hero.es_armor_up_tokens);
  updateSlot(hero.es_boots_level, hero.es_boots_health, hero.es_boots_health_upg, hero.es_boots_up_tokens);
  updateSlot(hero.gs_fire_level, hero.gs_fire_damage, hero.gs_fire_damage_upg, hero.gs_fire_up_tokens);
  updateSlot(hero.gs_ice_level, hero.gs_ice_damage, hero.gs_ice_damage_upg, hero.gs_ice_up_tokens);
  updateSlot(hero.gs_poison_level, hero.gs_poison_damage, hero.gs_poison_damage_upg, hero.gs_poison_up_tokens);
  updateSlot(hero.gs_electro_level, hero.gs_electro_damage, hero.gs_electro_damage_upg, hero.gs_electro_up_tokens);
  updateSlot(hero.gs_beast_level, hero.gs_beast_damage, hero.gs_beast_damage_upg, hero.gs_beast_up_tokens);
}

ENDPOINT("/hero/upgrade_health", GameServer& server, const NoForm&, UpgradeHealthPack& answer) {
  auto& hero = *server.player.main.profile;
  upgrade(server, hero.health_level, hero.health_up_coins, hero.ads_upgrade_health_cnt,
          global().health_ads_upgrade_day_limit());
  answer.coins = hero.coins;
  answer.health_level = static_cast<int32_t>(ToUlong(hero.health_level));
  answer.health = hero.health;
  answer.health_upgraded = hero.health_upgraded;
  answer.health_up_coins = hero.health_up_coins;
  answer.ads_upgrade_health_cnt = hero.ads_upgrade_health_cnt;
}

ENDPOINT("/hero/upgrade_damage", GameServer& server, const NoForm&, UpgradeDamagePack& answer) {
  auto& hero = *server.player.main.profile;
  upgrade(server, hero.damage_level, hero.damage_up_coins, hero.ads_upgrade_damage_cnt,
          global().damage_ads_upgrade_day_limit());
  answer.coins = hero.coins;
  answer.damage_level = static_cast<int32_t>(ToUlong(hero.damage_level));
  answer.damage = hero.damage;
  answer.damage_upgraded = hero.damage_upgraded;
  answer.damage_up_coins = hero.damage_up_coins;
  answer.ads_upgrade_damage_cnt = hero.ads_upgrade_damage_cnt;
}

// Returns the field that tells whether the piece of equipment in this slot is visible. `record` is the player's
// profile or an answer, because both have these fields.
template <class Record>
static auto& visibilityOf(Record& record, const Text& slot) {
  switch (enumOf(slot, EquipmentType::none)) {
    case EquipmentType::helmet: return record.es_helmet_vis;
    case EquipmentType::armor: return record.es_armor_vis;
    case EquipmentType::boots: return record.es_boots_vis;
    default: throw Refusal("unknown_slot", slot);
  }
}

// Shows or hides a piece of equipment on the hero.
ENDPOINT("/hero/visible_equipment", GameServer& server, const VisibleEquipmentPost& post,
         VisibleEquipmentPack& answer) {
  int32_t isVisible = post.vis == 1 ? 1 : 0;
  visibilityOf(*server.player.main.profile, post.slot_type) = isVisible;
  visibilityOf(answer, post.slot_type) = isVisible;
}
