#include "game/hero/hero_merges.h"

#include "game/core/analytics/event_controller.h"
#include "game/core/if_sent.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
// The new state of a slot, as the fields of its answer tell.
struct SlotAnswer {
  int32_t level = 0;
  uint64_t amount = 0, next = 0;
  List<Text> price;
};

void Set(const Profile::Slot& slot, const SlotAnswer& answer) {
  slot.level = std::to_string(answer.level);
  slot.amount = answer.amount;
  slot.next = answer.next;
  slot.price = answer.price;
}

SlotAnswer SlotOf(const UpgradeGadgetSlotPack& a, FigureType type) {
  switch (type) {
    case FigureType::fire: return {a.gs_fire_level, a.gs_fire_damage, a.gs_fire_damage_upg, a.gs_fire_up_tokens};
    case FigureType::ice: return {a.gs_ice_level, a.gs_ice_damage, a.gs_ice_damage_upg, a.gs_ice_up_tokens};
    case FigureType::poison:
      return {a.gs_poison_level, a.gs_poison_damage, a.gs_poison_damage_upg, a.gs_poison_up_tokens};
    case FigureType::electro:
      return {a.gs_electro_level, a.gs_electro_damage, a.gs_electro_damage_upg, a.gs_electro_up_tokens};
    case FigureType::beast: return {a.gs_beast_level, a.gs_beast_damage, a.gs_beast_damage_upg, a.gs_beast_up_tokens};
    default: return {};
  }
}
SlotAnswer SlotOf(const UpgradeArmorSlotPack& a, EquipmentType type) {
  switch (type) {
    case EquipmentType::helmet:
      return {a.es_helmet_level, a.es_helmet_health, a.es_helmet_health_upg, a.es_helmet_up_tokens};
    case EquipmentType::armor:
      return {a.es_armor_level, a.es_armor_health, a.es_armor_health_upg, a.es_armor_up_tokens};
    case EquipmentType::boots:
      return {a.es_boots_level, a.es_boots_health, a.es_boots_health_upg, a.es_boots_up_tokens};
    default: return {};
  }
}

struct Tokens {
  Res type;
  int64_t total;                   // below 1: not what paid
};

// "gadget_tokens:-120"; what paid is told by the answer's totals.
Text SpentText(const MainPack& main, const Tokens& plain, const Tokens& gold) {
  for (const auto& tokens : {plain, gold})
    if (tokens.total >= 1)
      return nameOf(tokens.type) + ":" +
             std::to_string(tokens.total - static_cast<int64_t>(main.GetResource(tokens.type)));
  return "";
}

void ReportSlot(const MainPack& main, AwardType kind, R reason, const Text& slot, int32_t level, const Tokens& plain,
                const Tokens& gold) {
  EventController::InventoryAction.report(upgrade, kind, nameOf(reason) + "_" + slot, R::upgrade_button, level,
                                          SpentText(main, plain, gold), RarityType::none);
}
}  // namespace

void SetFromHero(MainPack& main, const HeroPack& answer) {
  const auto& hero = answer.hero_data;
  main.gadgets = hero.gadgets;
  main.equipment = hero.equipment;
  if (hero.ach_info) main.ach_info = hero.ach_info;
  main.duel_seasons = hero.duel_seasons;
  main.jewelry = hero.jewelry;
  main.collection = hero.collection;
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

void SetFromUpgradeGadgetSlot(MainPack& main, FigureType type, const UpgradeGadgetSlotPack& answer) {
  auto slot = SlotOf(answer, type);
  if (auto place = main.profile->GadgetSlot(type)) Set(*place, slot);
  ReportSlot(main, AwardType::gadget, R::gadget_slot, nameOf(type), slot.level,
             {Res::gadget_tokens, answer.gadget_tokens}, {Res::gadget_tokens_gold, answer.gadget_tokens_gold});
  main.SetResource(Res::gadget_tokens, answer.gadget_tokens, upgrade, R::gadget_slot);
  main.SetResource(Res::gadget_tokens_gold, answer.gadget_tokens_gold, upgrade, R::gadget_slot);
}

void SetFromUpgradeArmorSlot(MainPack& main, EquipmentType type, const UpgradeArmorSlotPack& answer) {
  auto slot = SlotOf(answer, type);
  if (auto place = main.profile->EquipmentSlot(type)) Set(*place, slot);
  ReportSlot(main, AwardType::equipment, R::equipment_slot, nameOf(type), slot.level,
             {Res::equipment_tokens, answer.equipment_tokens},
             {Res::equipment_tokens_gold, answer.equipment_tokens_gold});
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
