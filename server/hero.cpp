#include "server/hero.h"

namespace {
constexpr uint64_t firstHealth = 400, healthPerLevel = 70;
constexpr uint64_t firstDamage = 54, damagePerLevel = 12;
constexpr uint64_t slotStep = 15;
constexpr uint64_t goldenFrom = 20;        // slot upgrades from this level on cost golden tokens

uint64_t levelOf(const Text& text) {
  uint64_t level = 0;
  std::from_chars(text.data(), text.data() + text.size(), level);
  return level;
}

List<Text> slotPrice(uint64_t level) {
  if (level < goldenFrom) return {std::to_string(10 + 2 * level), "tokens"};
  return {std::to_string(level + 2 - goldenFrom), "tokens_gold"};
}

void updateSlot(Text& level, uint64_t& value, uint64_t& next, List<Text>& price) {
  uint64_t reached = levelOf(level);
  level = std::to_string(reached);
  value = slotStep * reached;
  next = value + slotStep;
  price = slotPrice(reached);
}
}  // namespace

void updateHero(Profile& hero) {
  uint64_t health = levelOf(hero.health_level), damage = levelOf(hero.damage_level);
  hero.health = firstHealth + healthPerLevel * health;
  hero.health_upgraded = hero.health + healthPerLevel;
  hero.health_up_coins = 5 * health * health + 10 * health + 10;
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
