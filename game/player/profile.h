// The player's profile: name, currencies, strength, slot levels, arena league and daily counters.
//
//   int32_t stage = main.profile->level;
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

// The player's profile as the server sends it. For the hero's slots, there are getters that choose the field by
// the slot's type.
//
// Two formats occur in several fields:
// - Some levels are texts. They keep the decimal number as it was sent: "12".
// - A list of texts is a price: first the amount, then the currency, which is "tokens" or "tokens_gold".
struct Profile {
  RECORD(Profile);
  FIELD(id, Text);
  FIELD(id_enc, Text);                 // a short form of the id, which other players may see
  FIELD(nick, Text);
  FIELD(lang, Text);
  FIELD(coins, uint64_t) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(resources_cnt, uint64_t) = 0;  // pieces for gloves: ResourceType::common_resource
  FIELD(level, int32_t) = 0;           // the campaign stage that the player fights next

  // The hero's health and damage without items and bonuses.
  FIELD(health_level, Text);
  FIELD(health, uint64_t) = 0;
  FIELD(health_upgraded, uint64_t) = 0;  // the health after the next upgrade
  FIELD(health_up_coins, uint64_t) = 0;  // the price of the next upgrade
  FIELD(damage_level, Text);
  FIELD(damage, uint64_t) = 0;
  FIELD(damage_upgraded, uint64_t) = 0;
  FIELD(damage_up_coins, uint64_t) = 0;

  // Equipment slots. Each has four fields: its level, the health that the slot adds now, the health that it will
  // add after the next upgrade, and the price of the upgrade.
  FIELD(es_helmet_level, Text);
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

  // Gadget slots. Each has four fields: its level, the damage that the slot adds now, the damage that it will add
  // after the next upgrade, and the price of the upgrade.
  FIELD(gs_fire_level, Text);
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

  FIELD(tal_pts, uint64_t) = 0;                // all talent points that the player has earned
  FIELD(tal_used_pts, uint64_t) = 0;           // those that the player has spent
  FIELD(nick_chg_cnt, int32_t) = 0;            // how often the player has changed the name; the first time is free
  FIELD(skin, Text);
  FIELD(now_stamp, int64_t) = 0;               // seconds by the server's clock, when it sent the profile
  FIELD(guide_ids, Text);                      // the steps of the guide that the player has seen
  FIELD(ads_revive_day_cnt, int32_t) = 0;      // videos watched today to go on after a defeat
  FIELD(gloves_id, Text);                      // the gloves that the hero wears
  FIELD(js_ring_1_level, int32_t) = 0;         // levels of the jewelry slots
  FIELD(js_ring_2_level, int32_t) = 0;
  FIELD(js_necklace_level, int32_t) = 0;
  FIELD(js_bracelet_1_level, int32_t) = 0;
  FIELD(js_bracelet_2_level, int32_t) = 0;
  FIELD(banner_id, int32_t) = -1;
  FIELD(es_helmet_vis, int32_t) = 0;           // 1 if the hero is drawn with the helmet, 0 if it is hidden
  FIELD(es_armor_vis, int32_t) = 0;
  FIELD(es_boots_vis, int32_t) = 0;
  FIELD(ads_exp, int32_t) = 0;                 // seconds until the daily counters start again at 0
  FIELD(ads_upgrade_damage_cnt, int32_t) = 0;  // damage upgrades for a video today
  FIELD(ads_upgrade_health_cnt, int32_t) = 0;
  FIELD(league, int32_t) = 0;                  // of the arena
  FIELD(rating, int32_t) = 0;
  FIELD(airstrike_day_cnt, int32_t) = 0;       // airstrikes bought today; the first ones are cheaper
  FIELD(airstrikes, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;                // talent pieces; a full set becomes a talent point
  FIELD(banner_vis, int32_t) = 0;              // 1 if the player's banner is shown

  // Resources. Each field has the name of its ResourceType, except `legendary_parts` for `legendary_part`.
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

  // The player has paid for an upgrade of damage or health. Then the game no longer offers this upgrade for
  // watching a video.
  bool HasDamageUpgrade = false;
  bool HasHealthUpgrade = false;
  double EngineTime = 0;  // when `ads_exp` was set, by gameClock.real

  int32_t GlovesId() const;  // -1 if there are none
  void SetGlovesId(int32_t id);
  Text Skin() const { return skin.empty() ? "male" : skin; }
  bool IsDefaultNick() const { return nick == "Brave Hero"; }
  uint64_t TalentsFree() const { return tal_pts - tal_used_pts; }
  bool IsVisibilityEquipment(EquipmentType type) const;
  bool IsVisibilityBanner() const { return banner_vis == 1; }
  // Raises `level`. A lower or equal level changes nothing.
  void SetLevel(int32_t newLevel);

  // The countdown to the next day, when the daily counters are set back to 0.
  void InitTimer();            // call it once when the profile has arrived
  void ResetAdsTimer();        // a new day has begun
  int32_t GetExpTime() const;  // seconds

  // These functions return the values of a gadget slot. `type` is the element of the gadget, for example `fire`.
  // For a figure without a gadget slot, the result is 0.
  Text GetLevelUpgradeGadget(FigureType type) const;
  uint64_t GetDamageUpgradeGadget(FigureType type) const;
  uint64_t GetDamageUpgradeGadgetNext(FigureType type) const;
  uint64_t GetTokenUpgradeGadget(FigureType type) const;
  uint64_t GetGoldTokenUpgradeGadget(FigureType type) const;

  // These functions return the values of the slot for a helmet, armour or boots, even if their names only say
  // "Armor".
  Text GetLevelUpgradeArmor(EquipmentType type) const;
  uint64_t GetHealthUpgradeEquipment(EquipmentType type) const;
  uint64_t GetHealthUpgradeArmorNext(EquipmentType type) const;
  uint64_t GetTokenUpgradeArmor(EquipmentType type) const;
  uint64_t GetGoldTokenUpgradeArmor(EquipmentType type) const;

  // These functions read and write the values of a jewelry slot. The server sends only its level.
  // MainPack::CalculateJwelrySlot() computes the damage that the slot adds, and stores it here.
  int32_t GetLevelUpgradeJewelry(JewelrySlotType type) const;
  uint64_t GetDamageUpgradeJewelry(JewelrySlotType type) const;
  void SetDamageUpgradeJewelry(JewelrySlotType type, uint64_t damage);

  static uint64_t PriceToToken(const List<Text>& price);      // returns 0 if the price isn't in tokens
  static uint64_t PriceToGoldToken(const List<Text>& price);  // returns 0 if the price isn't in golden tokens

  // The fields of one gadget slot or equipment slot, for code that changes them.
  struct Slot {
    Text& level;
    uint64_t& amount;   // the health or damage that the slot adds
    uint64_t& next;     // the health or damage that it will add after the next upgrade
    List<Text>& price;  // of the next upgrade
  };
  // These functions return the slot for this type, or nothing if there is no such slot.
  std::optional<Slot> GadgetSlot(FigureType type);
  std::optional<Slot> EquipmentSlot(EquipmentType type);

 private:
  Map<JewelrySlotType, uint64_t> _damageJewelry;
};
