#include "game/hero/hero_merges.h"

#include "game/core/analytics/event_controller.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
// The new values of an upgraded slot. The answers have separate fields for each kind of slot.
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

// Returns the values of the slot for this element.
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

// Returns the values of the slot for this type of equipment.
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

struct TokenTotal {
  Res type;
  int64_t total;                   // the player's tokens after the upgrade; -1 if their number hasn't changed
};

// Returns the price of an upgrade for analytics, for example "gadget_tokens:-120". Call this before the new
// totals are stored in `main`, because the price is the difference between the old and the new total.
Text PriceText(const MainPack& main, const TokenTotal& plain, const TokenTotal& gold) {
  for (const auto& tokens : {plain, gold}) {
    if (tokens.total < 1) continue;

    int64_t change = tokens.total - static_cast<int64_t>(main.GetResource(tokens.type));
    return nameOf(tokens.type) + ":" + std::to_string(change);
  }
  return "";
}

void ReportSlotUpgrade(AwardType kind, R reason, const Text& slot, int32_t level, const Text& price) {
  Text slotId = nameOf(reason) + "_" + slot;      // "gadget_slot_fire"
  EventController::InventoryAction.report(upgrade, kind, slotId, R::upgrade_button, level, price, RarityType::none);
}
}  // namespace

// Replaces the items, collections and tokens in the player's state.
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
  main.SetResource(Res::coins, answer.coins, upgrade, R::hero_health);
  main.profile->health_level = std::to_string(answer.health_level);
  main.profile->health = answer.health;
  main.profile->health_upgraded = answer.health_upgraded;
  main.profile->health_up_coins = answer.health_up_coins;
  TakeIfSent(main.profile->ads_upgrade_health_cnt, answer.ads_upgrade_health_cnt, 1);
}

void SetFromUpgradeDamage(MainPack& main, const UpgradeDamagePack& answer) {
  main.SetResource(Res::coins, answer.coins, upgrade, R::hero_damage);
  main.profile->damage_level = std::to_string(answer.damage_level);
  main.profile->damage = answer.damage;
  main.profile->damage_upgraded = answer.damage_upgraded;
  main.profile->damage_up_coins = answer.damage_up_coins;
  TakeIfSent(main.profile->ads_upgrade_damage_cnt, answer.ads_upgrade_damage_cnt, 1);
}

// Stores the upgraded slot and the new number of tokens, and reports the upgrade to the analytics.
void SetFromUpgradeGadgetSlot(MainPack& main, FigureType type, const UpgradeGadgetSlotPack& answer) {
  auto upgraded = GetUpgradedSlot(answer, type);
  auto slot = main.profile->GadgetSlot(type);
  if (slot) SetSlot(*slot, upgraded);

  // `main` still contains the old number of tokens, from which PriceText() calculates the price.
  Text price =
      PriceText(main, {Res::gadget_tokens, answer.gadget_tokens}, {Res::gadget_tokens_gold, answer.gadget_tokens_gold});
  ReportSlotUpgrade(AwardType::gadget, R::gadget_slot, nameOf(type), upgraded.level, price);

  main.SetResource(Res::gadget_tokens, answer.gadget_tokens, upgrade, R::gadget_slot);
  main.SetResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold, upgrade, R::gadget_slot);
}

// Stores the upgraded slot and the new number of tokens, and reports the upgrade to the analytics.
void SetFromUpgradeArmorSlot(MainPack& main, EquipmentType type, const UpgradeArmorSlotPack& answer) {
  auto upgraded = GetUpgradedSlot(answer, type);
  auto slot = main.profile->EquipmentSlot(type);
  if (slot) SetSlot(*slot, upgraded);

  // `main` still contains the old number of tokens, from which PriceText() calculates the price.
  Text price = PriceText(main, {Res::equipment_tokens, answer.equipment_tokens},
                         {Res::equipment_tokens_gold, answer.equipment_tokens_gold});
  ReportSlotUpgrade(AwardType::equipment, R::equipment_slot, nameOf(type), upgraded.level, price);

  main.SetResource(Res::equipment_tokens, answer.equipment_tokens, upgrade, R::equipment_slot);
  main.SetResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold, upgrade, R::equipment_slot);
}

void SetFromUpgradeJewelrySlot(MainPack& main, JewelrySlotType, const UpgradeJewelrySlotPack& answer) {
  TakeIfSent(main.profile->js_ring_1_level, answer.js_ring_1_level, 1);
  TakeIfSent(main.profile->js_ring_2_level, answer.js_ring_2_level, 1);
  TakeIfSent(main.profile->js_necklace_level, answer.js_necklace_level, 1);
  TakeIfSent(main.profile->js_bracelet_1_level, answer.js_bracelet_1_level, 1);
  TakeIfSent(main.profile->js_bracelet_2_level, answer.js_bracelet_2_level, 1);

  main.SetResource(Res::jewelry_tokens, answer.jewelry_tokens, upgrade, R::jewelry_slot);
  main.CalculateJwelrySlot();
}

void SetFromResetTalent(MainPack& main, const ResetTalentPack& answer, uint64_t price) {
  EventController::TalentResetAction.report(Res::ruby, price);
  main.SetResource(Res::ruby, answer.ruby, reset, R::talents);
  main.SetResource(Res::talents_used, answer.tal_used_pts, none, R::none);
  main.TalentData.talentItems.clear();
}

void SetFromUpgradeTalent(MainPack& main, const UpgradeTalentPack& answer, int32_t id, const Text& type) {
  main.SetResource(Res::talents_used, answer.tal_used_pts, upgrade, R::talents);
  main.TalentData.SetTalentProgress(id, answer.level, type);
}

void SetFromWearGloves(MainPack& main, int32_t id) { main.profile->SetGlovesId(id); }

void SetFromBuyGloves(MainPack& main, int32_t, const BuyGlovesPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::gloves);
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
  std::erase(main.gadgets, item);
  main.AddResource(Res::gadget_tokens, answer.gadget_tokens_add, sell, R::gadget);
  main.AddResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold_add, sell, R::gadget);
}

void SellEquipment(MainPack& main, const Ptr<ItemData>& item, const SellArmorPack& answer) {
  main.AddResource(Res::equipment_tokens, answer.equipment_tokens_add, sell, R::equipment);
  main.AddResource(Res::equipment_tokens_gold, answer.equipment_tokens_gold_add, sell, R::equipment);
  std::erase(main.equipment, item);
}

void FromSellJewelry(MainPack& main, const Ptr<ItemData>& item, const SellJewelryPack& answer) {
  std::erase(main.jewelry, item);
  main.AddResource(Res::jewelry_tokens, answer.jewelry_tokens_add, sell, R::jewelry);
}
