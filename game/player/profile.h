// The player's profile.
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

// Who the player is and what he has reached: name, currencies, hero levels, slot upgrades, league, daily counters.
// Levels that are texts keep the decimal text as sent. A price list is an amount and a kind: "250", "tokens_gold".
struct Profile {
  RECORD(Profile);
  FIELD(id, Text);
  FIELD(id_enc, Text);                     // the public, short form of the id
  FIELD(nick, Text);
  FIELD(lang, Text);
  FIELD(coins, uint64_t) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(resources_cnt, uint64_t) = 0;
  FIELD(level, int32_t) = 0;               // how far the campaign has come
  FIELD(health_level, Text);
  FIELD(health, uint64_t) = 0;
  FIELD(health_upgraded, uint64_t) = 0;    // after the next upgrade
  FIELD(health_up_coins, uint64_t) = 0;
  FIELD(damage_level, Text);
  FIELD(damage, uint64_t) = 0;
  FIELD(damage_upgraded, uint64_t) = 0;
  FIELD(damage_up_coins, uint64_t) = 0;
  FIELD(es_helmet_level, Text);  // equipment slots: level, health, health after the next upgrade, its price
  FIELD(es_helmet_health, uint64_t) = 0;
  FIELD(es_helmet_health_upg, uint64_t) = 0;
  FIELD(es_helmet_up_tokens, List<Text>);
  FIELD(es_armor_level, Text);
  FIELD(es_armor_health, uint64_t) = 0;
  FIELD(es_armor_health_upg, uint64_t) = 0;
  FIELD(es_armor_up_tokens, List<Text>);
  FIELD(es_boots_level, Text);
  FIELD(es_boots_health, uint64_t) = 0;
  FIELD(es_boots_health_upg, uint64_t) = 0;
  FIELD(es_boots_up_tokens, List<Text>);
  FIELD(gs_fire_level, Text);  // gadget slots: the same with damage
  FIELD(gs_fire_damage, uint64_t) = 0;
  FIELD(gs_fire_damage_upg, uint64_t) = 0;
  FIELD(gs_fire_up_tokens, List<Text>);
  FIELD(gs_ice_level, Text);
  FIELD(gs_ice_damage, uint64_t) = 0;
  FIELD(gs_ice_damage_upg, uint64_t) = 0;
  FIELD(gs_ice_up_tokens, List<Text>);
  FIELD(gs_poison_level, Text);
  FIELD(gs_poison_damage, uint64_t) = 0;
  FIELD(gs_poison_damage_upg, uint64_t) = 0;
  FIELD(gs_poison_up_tokens, List<Text>);
  FIELD(gs_electro_level, Text);
  FIELD(gs_electro_damage, uint64_t) = 0;
  FIELD(gs_electro_damage_upg, uint64_t) = 0;
  FIELD(gs_electro_up_tokens, List<Text>);
  FIELD(gs_beast_level, Text);
  FIELD(gs_beast_damage, uint64_t) = 0;
  FIELD(gs_beast_damage_upg, uint64_t) = 0;
  FIELD(gs_beast_up_tokens, List<Text>);
  FIELD(tal_pts, uint64_t) = 0;  // talent points earned
  FIELD(tal_used_pts, uint64_t) = 0;
  FIELD(nick_chg_cnt, int32_t) = 0;
  FIELD(skin, Text);
  FIELD(now_stamp, int64_t) = 0;  // the server's clock when it answered
  FIELD(guide_ids, Text);
  FIELD(ads_revive_day_cnt, int32_t) = 0;
  FIELD(gloves_id, Text);
  FIELD(js_ring_1_level, int32_t) = 0;  // jewelry slots
  FIELD(js_ring_2_level, int32_t) = 0;
  FIELD(js_necklace_level, int32_t) = 0;
  FIELD(js_bracelet_1_level, int32_t) = 0;
  FIELD(js_bracelet_2_level, int32_t) = 0;
  FIELD(banner_id, int32_t) = -1;
  FIELD(es_helmet_vis, int32_t) = 0;  // 1: drawn on the hero
  FIELD(es_armor_vis, int32_t) = 0;
  FIELD(es_boots_vis, int32_t) = 0;
  FIELD(ads_exp, int32_t) = 0;  // seconds until the daily counters start over
  FIELD(ads_upgrade_damage_cnt, int32_t) = 0;
  FIELD(ads_upgrade_health_cnt, int32_t) = 0;
  FIELD(league, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(airstrike_day_cnt, int32_t) = 0;
  FIELD(airstrikes, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(banner_vis, int32_t) = 0;
  FIELD(jewelry_tokens, uint64_t) = 0;
  FIELD(gadget_tokens, uint64_t) = 0;
  FIELD(gadget_tokens_gold, uint64_t) = 0;
  FIELD(equipment_tokens, uint64_t) = 0;
  FIELD(equipment_tokens_gold, uint64_t) = 0;
  FIELD(trophies, uint64_t) = 0;
  FIELD(event_tickets, uint64_t) = 0;
  FIELD(gloves_resource, uint64_t) = 0;
  FIELD(gold_parts, uint64_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(free_spins, uint64_t) = 0;
  FIELD(legendary_parts, uint64_t) = 0;

  bool HasDamageUpgrade = false;  // the player has paid for an upgrade: no ad is offered in its place
  bool HasHealthUpgrade = false;
  double EngineTime = 0;

  int32_t GlovesId() const;  // -1: none
  void SetGlovesId(int32_t id);
  Text Skin() const { return skin.empty() ? "male" : skin; }
  void InitTimer();
  void ResetAdsTimer();  // a new day of daily counters begins
  int32_t GetExpTime() const;
  uint64_t TalentsFree() const { return tal_pts - tal_used_pts; }
  bool IsDefaultNick() const { return nick == "Brave Hero"; }
  bool IsVisibilityEquipment(EquipmentType type) const;
  bool IsVisibilityBanner() const { return banner_vis == 1; }

  // Gadget slots; a figure without a slot has level "0" and no damage or price.
  Text GetLevelUpgradeGadget(FigureType type) const;
  uint64_t GetDamageUpgradeGadget(FigureType type) const;
  uint64_t GetDamageUpgradeGadgetNext(FigureType type) const;
  uint64_t GetTokenUpgradeGadget(FigureType type) const;
  uint64_t GetGoldTokenUpgradeGadget(FigureType type) const;
  // Equipment slots.
  Text GetLevelUpgradeArmor(EquipmentType type) const;
  uint64_t GetHealthUpgradeEquipment(EquipmentType type) const;
  uint64_t GetHealthUpgradeArmorNext(EquipmentType type) const;
  uint64_t GetTokenUpgradeArmor(EquipmentType type) const;
  uint64_t GetGoldTokenUpgradeArmor(EquipmentType type) const;
  // Jewelry slots; their damage is computed by the main pack.
  int32_t GetLevelUpgradeJewelry(JewelrySlotType type) const;
  uint64_t GetDamageUpgradeJewelry(JewelrySlotType type) const;
  void SetDamageUpgradeJewelry(JewelrySlotType type, uint64_t damage);

  static uint64_t PriceToToken(const List<Text>& price);
  static uint64_t PriceToGoldToken(const List<Text>& price);

  void SetLevel(int32_t newLevel);  // only ever upwards

  // The fields of one slot; none for a kind without a slot.
  struct Slot {
    Text& level;
    uint64_t& amount;
    uint64_t& next;
    List<Text>& price;
  };
  std::optional<Slot> GadgetSlot(FigureType type);
  std::optional<Slot> EquipmentSlot(EquipmentType type);

 private:
  Map<JewelrySlotType, uint64_t> _damageJewelry;
};
