/*
 * Gives access by slot type to a record that keeps each slot in separate fields, reads prices, and
 * keeps the countdown of the day. GadgetSlot() and EquipmentSlot() tie four fields together as
 * references, and the getters for gadgets and equipment read through them, so a new slot type
 * needs only a new case there. Jewelry has no such slot: its level comes from a field, its damage
 * from a map that stays empty until SetDamageUpgradeJewelry() fills it. The countdown needs
 * `ads_exp` and `EngineTime` to be set at the same moment.
 */
#include "game/player/profile.h"

#include "engine/core/clock.h"
#include "game/core/analytics/event_controller.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"
#include "game/player/timed_data.h"

DESCRIBE(Profile);

namespace {
// Returns the amount of a price if it is in this currency, otherwise 0.
uint64_t PriceIn(std::string_view currency, const List<Text>& price) {
  // An empty list is a price of 0. The whole currency name must match, so "tokens" doesn't also
  // accept "tokens_gold".
  if (price.size() < 2 || price[1] != currency) return 0;
  return StringExtensions::ToUlong(price[0]);
}

// Removes `const`, so that getters can use GadgetSlot and EquipmentSlot, which aren't const. The getters only
// read the slot.
Profile& Writable(const Profile& profile) { return const_cast<Profile&>(profile); }
}  // namespace

int32_t Profile::GlovesId() const { return StringExtensions::ToInt(gloves_id, -1); }
void Profile::SetGlovesId(int32_t id) { gloves_id = std::to_string(id); }

// The seconds in `ads_exp` count from this moment. A second call without a new `ads_exp` would
// start the same countdown again and delay the end of the day.
void Profile::InitTimer() { EngineTime = gameClock.real; }

void Profile::ResetAdsTimer() {
  // A full day needs a new start time too; with the old one, the time that has already passed
  // would be taken off the new day.
  ads_exp = secondsOfDay;
  InitTimer();
}

int32_t Profile::GetExpTime() const { return SecondsLeft(ads_exp, EngineTime); }

// Only the value 1 means visible. Types without such a field count as hidden.
bool Profile::IsVisibilityEquipment(EquipmentType type) const {
  switch (type) {
    case EquipmentType::helmet: return es_helmet_vis == 1;
    case EquipmentType::armor: return es_armor_vis == 1;
    case EquipmentType::boots: return es_boots_vis == 1;
    default: return false;
  }
}

// Returns the slot for gadgets of this element. The result refers to the profile's own fields, so the caller can
// also change them.
std::optional<Profile::Slot> Profile::GadgetSlot(FigureType type) {
  switch (type) {
    // The order must be that of Slot's members: level, amount now, amount after the upgrade,
    // price. Both amounts have the same type, so the compiler wouldn't notice if they were
    // swapped.
    case FigureType::fire: return Slot{gs_fire_level, gs_fire_damage, gs_fire_damage_upg, gs_fire_up_tokens};
    case FigureType::ice: return Slot{gs_ice_level, gs_ice_damage, gs_ice_damage_upg, gs_ice_up_tokens};
    case FigureType::poison: return Slot{gs_poison_level, gs_poison_damage, gs_poison_damage_upg, gs_poison_up_tokens};
    case FigureType::electro:
      return Slot{gs_electro_level, gs_electro_damage, gs_electro_damage_upg, gs_electro_up_tokens};
    case FigureType::beast: return Slot{gs_beast_level, gs_beast_damage, gs_beast_damage_upg, gs_beast_up_tokens};
    default: return {};
  }
}

// Works like GadgetSlot(), but the two amounts are health. The references are valid only as long
// as the profile exists.
std::optional<Profile::Slot> Profile::EquipmentSlot(EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet:
      return Slot{es_helmet_level, es_helmet_health, es_helmet_health_upg, es_helmet_up_tokens};
    case EquipmentType::armor: return Slot{es_armor_level, es_armor_health, es_armor_health_upg, es_armor_up_tokens};
    case EquipmentType::boots: return Slot{es_boots_level, es_boots_health, es_boots_health_upg, es_boots_up_tokens};
    default: return {};
  }
}

// The level is a text, so a missing slot gives the text "0" and not an empty one.
Text Profile::GetLevelUpgradeGadget(FigureType type) const {
  auto slot = Writable(*this).GadgetSlot(type);
  return slot ? slot->level : "0";
}

uint64_t Profile::GetDamageUpgradeGadget(FigureType type) const {
  auto slot = Writable(*this).GadgetSlot(type);
  return slot ? slot->amount : 0;
}

uint64_t Profile::GetDamageUpgradeGadgetNext(FigureType type) const {
  auto slot = Writable(*this).GadgetSlot(type);
  return slot ? slot->next : 0;
}

// A price has one currency. For {"250", "tokens"} this returns 250 and GetGoldTokenUpgradeGadget()
// returns 0, so a 0 here doesn't mean that the upgrade is free.
uint64_t Profile::GetTokenUpgradeGadget(FigureType type) const {
  auto slot = Writable(*this).GadgetSlot(type);
  return slot ? PriceToToken(slot->price) : 0;
}

uint64_t Profile::GetGoldTokenUpgradeGadget(FigureType type) const {
  auto slot = Writable(*this).GadgetSlot(type);
  return slot ? PriceToGoldToken(slot->price) : 0;
}

Text Profile::GetLevelUpgradeArmor(EquipmentType type) const {
  auto slot = Writable(*this).EquipmentSlot(type);
  return slot ? slot->level : "0";
}

uint64_t Profile::GetHealthUpgradeEquipment(EquipmentType type) const {
  auto slot = Writable(*this).EquipmentSlot(type);
  return slot ? slot->amount : 0;
}

uint64_t Profile::GetHealthUpgradeArmorNext(EquipmentType type) const {
  auto slot = Writable(*this).EquipmentSlot(type);
  return slot ? slot->next : 0;
}

uint64_t Profile::GetTokenUpgradeArmor(EquipmentType type) const {
  auto slot = Writable(*this).EquipmentSlot(type);
  return slot ? PriceToToken(slot->price) : 0;
}

uint64_t Profile::GetGoldTokenUpgradeArmor(EquipmentType type) const {
  auto slot = Writable(*this).EquipmentSlot(type);
  return slot ? PriceToGoldToken(slot->price) : 0;
}

int32_t Profile::GetLevelUpgradeJewelry(JewelrySlotType type) const {
  switch (type) {
    case JewelrySlotType::ring_1: return js_ring_1_level;
    case JewelrySlotType::ring_2: return js_ring_2_level;
    case JewelrySlotType::necklace: return js_necklace_level;
    case JewelrySlotType::bracelet_1: return js_bracelet_1_level;
    case JewelrySlotType::bracelet_2: return js_bracelet_2_level;
    default: return 0;
  }
}

// Returns 0 until a damage has been stored for the slot. Looking it up with find() adds no entry
// to the map.
uint64_t Profile::GetDamageUpgradeJewelry(JewelrySlotType type) const {
  auto found = _damageJewelry.find(type);
  return found == _damageJewelry.end() ? 0 : found->second;
}

void Profile::SetDamageUpgradeJewelry(JewelrySlotType type, uint64_t damage) {
  // `none` isn't a slot, so nothing is stored for it. For a real slot, the new damage replaces the
  // earlier one.
  if (type != JewelrySlotType::none) _damageJewelry[type] = damage;
}

// These functions return the amount of a price such as {"250", "tokens"}, or 0 if the price is in the other
// currency.
uint64_t Profile::PriceToToken(const List<Text>& price) { return PriceIn("tokens", price); }
uint64_t Profile::PriceToGoldToken(const List<Text>& price) { return PriceIn("tokens_gold", price); }

void Profile::SetLevel(int32_t newLevel) {
  if (newLevel <= level) return;

  // A jump over several stages is a single report: from 5 to 8, only 8 is reported.
  EventController::LevelUp.report(newLevel, ruby, coins);
  level = newLevel;
}
