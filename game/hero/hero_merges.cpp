#include "game/hero/hero_merges.h"

#include "game/core/analytics/event_controller.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;

namespace {
// In an answer, levels and counters are at least 1. A lower value means that the answer doesn't contain the field.
constexpr int64_t lowestSentValue = 1;

// The new values of an upgraded slot. The server sends them in separate fields for each kind of slot.
struct UpgradedSlot {
  int32_t level = 0;
  uint64_t amount = 0;             // the damage or the health that the slot adds
  uint64_t next = 0;               // the amount after the next upgrade
  List<Text> price;                // the price of the next upgrade
};

void SetSlot(const Profile::Slot& slot, const UpgradedSlot& answer) {
  slot.level = std::to_string(answer.level);
  slot.amount = answer.amount;
  slot.next = answer.next;
  slot.price = answer.price;
}

// Returns the new values of the slot for gadgets of this element.
UpgradedSlot GetUpgradedSlot(const UpgradeGadgetSlotPack& answer, FigureType type) {
  switch (type) {
    case FigureType::fire:
      return {answer.gs_fire_level, answer.gs_fire_damage, answer.gs_fire_damage_upg, answer.gs_fire_up_tokens};
    case FigureType::ice:
      return {answer.gs_ice_level, answer.gs_ice_damage, answer.gs_ice_damage_upg, answer.gs_ice_up_tokens};
    case FigureType::poison:
      return {answer.gs_poison_level, answer.gs_poison_damage, answer.gs_poison_damage_upg, answer.gs_poison_up_tokens};
    case FigureType::electro:
      return {answer.gs_electro_level, answer.gs_electro_damage, answer.gs_electro_damage_upg,
              answer.gs_electro_up_tokens};
    case FigureType::beast:
      return {answer.gs_beast_level, answer.gs_beast_damage, answer.gs_beast_damage_upg, answer.gs_beast_up_tokens};
    default: return {};
  }
}

// Returns the new values of the slot for this type of equipment.
UpgradedSlot GetUpgradedSlot(const UpgradeArmorSlotPack& answer, EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet:
      return {answer.es_helmet_level, answer.es_helmet_health, answer.es_helmet_health_upg, answer.es_helmet_up_tokens};
    case EquipmentType::armor:
      return {answer.es_armor_level, answer.es_armor_health, answer.es_armor_health_upg, answer.es_armor_up_tokens};
    case EquipmentType::boots:
      return {answer.es_boots_level, answer.es_boots_health, answer.es_boots_health_upg, answer.es_boots_up_tokens};
    default: return {};
  }
}

// One kind of the player's tokens after an upgrade. The answer contains the new total only for the kind with which
// he has paid. The total of the other kind is -1.
struct TokenTotal {
  ResourceType type;
  int64_t total;

  bool WasSpent() const { return total >= lowestSentValue; }
};

// Returns how many tokens the player has paid, for example "gadget_tokens:-120". `main` must still contain the old
// total.
Text ChangeText(const MainPack& main, const TokenTotal& tokens) {
  auto totalBefore = static_cast<int64_t>(main.GetResource(tokens.type));
  return nameOf(tokens.type) + ":" + std::to_string(tokens.total - totalBefore);
}

// Returns the price of an upgrade for analytics. The player has paid it in plain or in golden tokens.
Text PriceText(const MainPack& main, const TokenTotal& plain, const TokenTotal& gold) {
  if (plain.WasSpent()) return ChangeText(main, plain);
  if (gold.WasSpent()) return ChangeText(main, gold);
  return "";
}

void SetTokens(MainPack& main, const TokenTotal& tokens, ReasonType reason) {
  main.SetResource(tokens.type, tokens.total, upgrade, reason);  // ignores the total -1
}

void RemoveItem(List<Ptr<ItemData>>& items, const Text& id) {
  std::erase_if(items, [&](const Ptr<ItemData>& item) { return item && item->id == id; });
}

void ReportSlotUpgrade(AwardType kind, ReasonType reason, const Text& slot, int32_t level, const Text& price) {
  Text slotId = nameOf(reason) + "_" + slot;      // "gadget_slot_fire"
  EventController::InventoryAction.report(upgrade, kind, slotId, ReasonType::upgrade_button, level, price,
                                          RarityType::none);
}
}  // namespace

void SetFromHero(MainPack& main, const HeroPack& answer) {
  const auto& hero = answer.hero_data;

  main.gadgets = hero.gadgets;
  main.equipment = hero.equipment;
  main.jewelry = hero.jewelry;
  main.collection = hero.collection;
  main.duel_seasons = hero.duel_seasons;
  if (hero.ach_info) main.ach_info = hero.ach_info;

  main.profile->gadget_tokens = hero.gadget_tokens;
  main.profile->gadget_tokens_gold = hero.gadget_tokens_gold;
  main.profile->equipment_tokens = hero.equipment_tokens;
  main.profile->equipment_tokens_gold = hero.equipment_tokens_gold;
}

void SetFromUpgradeHealth(MainPack& main, const UpgradeHealthPack& answer) {
  main.SetResource(ResourceType::coins, answer.coins, upgrade, ReasonType::hero_health);
  main.profile->health_level = std::to_string(answer.health_level);
  main.profile->health = answer.health;
  main.profile->health_upgraded = answer.health_upgraded;
  main.profile->health_up_coins = answer.health_up_coins;
  TakeIfSent(main.profile->ads_upgrade_health_cnt, answer.ads_upgrade_health_cnt, lowestSentValue);
}

void SetFromUpgradeDamage(MainPack& main, const UpgradeDamagePack& answer) {
  main.SetResource(ResourceType::coins, answer.coins, upgrade, ReasonType::hero_damage);
  main.profile->damage_level = std::to_string(answer.damage_level);
  main.profile->damage = answer.damage;
  main.profile->damage_upgraded = answer.damage_upgraded;
  main.profile->damage_up_coins = answer.damage_up_coins;
  TakeIfSent(main.profile->ads_upgrade_damage_cnt, answer.ads_upgrade_damage_cnt, lowestSentValue);
}

// Stores the upgraded slot and the new number of tokens, and reports the upgrade to analytics.
void SetFromUpgradeGadgetSlot(MainPack& main, FigureType type, const UpgradeGadgetSlotPack& answer) {
  auto upgraded = GetUpgradedSlot(answer, type);
  auto slot = main.profile->GadgetSlot(type);
  if (slot) SetSlot(*slot, upgraded);

  TokenTotal plainTokens{ResourceType::gadget_tokens, answer.gadget_tokens};
  TokenTotal goldenTokens{ResourceType::gadget_tokens_gold, answer.gadget_tokens_gold};
  Text price = PriceText(main, plainTokens, goldenTokens);
  ReportSlotUpgrade(AwardType::gadget, ReasonType::gadget_slot, nameOf(type), upgraded.level, price);

  SetTokens(main, plainTokens, ReasonType::gadget_slot);
  SetTokens(main, goldenTokens, ReasonType::gadget_slot);
}

// Stores the upgraded slot and the new number of tokens, and reports the upgrade to analytics.
void SetFromUpgradeArmorSlot(MainPack& main, EquipmentType type, const UpgradeArmorSlotPack& answer) {
  auto upgraded = GetUpgradedSlot(answer, type);
  auto slot = main.profile->EquipmentSlot(type);
  if (slot) SetSlot(*slot, upgraded);

  TokenTotal plainTokens{ResourceType::equipment_tokens, answer.equipment_tokens};
  TokenTotal goldenTokens{ResourceType::equipment_tokens_gold, answer.equipment_tokens_gold};
  Text price = PriceText(main, plainTokens, goldenTokens);
  ReportSlotUpgrade(AwardType::equipment, ReasonType::equipment_slot, nameOf(type), upgraded.level, price);

  SetTokens(main, plainTokens, ReasonType::equipment_slot);
  SetTokens(main, goldenTokens, ReasonType::equipment_slot);
}

void SetFromUpgradeJewelrySlot(MainPack& main, JewelrySlotType, const UpgradeJewelrySlotPack& answer) {
  TakeIfSent(main.profile->js_ring_1_level, answer.js_ring_1_level, lowestSentValue);
  TakeIfSent(main.profile->js_ring_2_level, answer.js_ring_2_level, lowestSentValue);
  TakeIfSent(main.profile->js_necklace_level, answer.js_necklace_level, lowestSentValue);
  TakeIfSent(main.profile->js_bracelet_1_level, answer.js_bracelet_1_level, lowestSentValue);
  TakeIfSent(main.profile->js_bracelet_2_level, answer.js_bracelet_2_level, lowestSentValue);

  main.SetResource(ResourceType::jewelry_tokens, answer.jewelry_tokens, upgrade, ReasonType::jewelry_slot);
  main.CalculateJwelrySlot();
}

void SetFromResetTalent(MainPack& main, const ResetTalentPack& answer, uint64_t price) {
  EventController::TalentResetAction.report(ResourceType::ruby, price);
  main.SetResource(ResourceType::ruby, answer.ruby, reset, ReasonType::talents);
  main.SetResource(ResourceType::talents_used, answer.tal_used_pts, none, ReasonType::none);
  main.TalentData.talentItems.clear();
}

void SetFromUpgradeTalent(MainPack& main, const UpgradeTalentPack& answer, int32_t id, const Text& type) {
  main.SetResource(ResourceType::talents_used, answer.tal_used_pts, upgrade, ReasonType::talents);
  main.TalentData.SetTalentProgress(id, answer.level, type);
}

void SetFromWearGloves(MainPack& main, int32_t id) { main.profile->SetGlovesId(id); }

void SetFromBuyGloves(MainPack& main, int32_t, const BuyGlovesPack& answer) {
  main.SetResource(ResourceType::ruby, answer.ruby, buy, ReasonType::gloves);
}

void SetFromEquipBattleBanner(MainPack& main, int32_t id, const HeroWearBannerPack& answer) {
  if (answer.done) main.profile->banner_id = id;
}

void SetFromVisibility(MainPack& main, const VisibleEquipmentPack& answer) {
  TakeIfSent(main.profile->es_helmet_vis, answer.es_helmet_vis);
  TakeIfSent(main.profile->es_armor_vis, answer.es_armor_vis);
  TakeIfSent(main.profile->es_boots_vis, answer.es_boots_vis);
}

void SetFromVisibility(MainPack& main, const VisibleBannerPack& answer) {
  TakeIfSent(main.profile->banner_vis, answer.banner_vis);
}

void SellGadget(MainPack& main, const Ptr<ItemData>& item, const SellGadgetPack& answer) {
  RemoveItem(main.gadgets, item->id);
  main.AddResource(ResourceType::gadget_tokens, answer.gadget_tokens_add, sell, ReasonType::gadget);
  main.AddResource(ResourceType::gadget_tokens_gold, answer.gadget_tokens_gold_add, sell, ReasonType::gadget);
}

void SellEquipment(MainPack& main, const Ptr<ItemData>& item, const SellArmorPack& answer) {
  main.AddResource(ResourceType::equipment_tokens, answer.equipment_tokens_add, sell, ReasonType::equipment);
  main.AddResource(ResourceType::equipment_tokens_gold, answer.equipment_tokens_gold_add, sell, ReasonType::equipment);
  RemoveItem(main.equipment, item->id);
}

void FromSellJewelry(MainPack& main, const Ptr<ItemData>& item, const SellJewelryPack& answer) {
  RemoveItem(main.jewelry, item->id);
  main.AddResource(ResourceType::jewelry_tokens, answer.jewelry_tokens_add, sell, ReasonType::jewelry);
}
