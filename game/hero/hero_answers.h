// The records of the requests about the player's hero: the client sends a Post, and the server answers with a
// Pack. hero_requests.h shows how to send a request. The functions in hero_merges.h store an answer in the
// player's state.
//
// Resources are new totals, unless the name of the field ends in "_add". If a field has the default -1, the
// answer may leave it out, which means that the value hasn't changed.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/competition_data.h"
#include "game/player/progress_data.h"

// All items and collections that the player owns.
struct HeroData {
  RECORD(HeroData);
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(jewelry, List<Ptr<ItemData>>);
  FIELD(gadget_tokens, uint64_t) = 0;
  FIELD(equipment_tokens, uint64_t) = 0;
  FIELD(gadget_tokens_gold, uint64_t) = 0;
  FIELD(equipment_tokens_gold, uint64_t) = 0;
  FIELD(ach_info, Ptr<AchInfo>);
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(collection, List<Ptr<Collection>>);
};

struct HeroPack : ReceiveData {
  RECORD(HeroPack, ReceiveData);
  FIELD(hero_data, HeroData);
};

struct UpgradeDamagePack : ReceiveData {
  RECORD(UpgradeDamagePack, ReceiveData);
  FIELD(coins, uint64_t) = 0;
  FIELD(damage_level, int32_t) = 0;
  FIELD(damage, uint64_t) = 0;
  FIELD(damage_upgraded, uint64_t) = 0;            // the damage after the next upgrade
  FIELD(damage_up_coins, uint64_t) = 0;            // the price of the next upgrade
  FIELD(ads_upgrade_damage_cnt, int32_t) = 0;      // upgrades that the player got for videos today
};

struct UpgradeHealthPack : ReceiveData {
  RECORD(UpgradeHealthPack, ReceiveData);
  FIELD(coins, uint64_t) = 0;
  FIELD(health_level, int32_t) = 0;
  FIELD(health, uint64_t) = 0;
  FIELD(health_upgraded, uint64_t) = 0;            // the health after the next upgrade
  FIELD(health_up_coins, uint64_t) = 0;            // the price of the next upgrade
  FIELD(ads_upgrade_health_cnt, int32_t) = 0;      // upgrades that the player got for videos today
};

struct UpgradeGadgetSlotPost {
  RECORD(UpgradeGadgetSlotPost);
  FIELD(slot_type, Text);                          // "fire"
};

// The new values of a gadget slot. There is one slot for each element, and the answer contains only the fields of
// the slot that was upgraded.
struct UpgradeGadgetSlotPack : ReceiveData {
  RECORD(UpgradeGadgetSlotPack, ReceiveData);
  FIELD(gadget_tokens, int64_t) = -1;
  FIELD(gadget_tokens_gold, int64_t) = -1;
  FIELD(gs_fire_level, int32_t) = 0;
  FIELD(gs_fire_damage, uint64_t) = 0;             // the damage that the slot adds to its gadget
  FIELD(gs_fire_damage_upg, uint64_t) = 0;         // the damage that the slot adds after its next upgrade
  FIELD(gs_fire_up_tokens, List<Text>);            // the price of the next upgrade: "250", "tokens_gold"
  FIELD(gs_ice_level, int32_t) = 0;
  FIELD(gs_ice_damage, uint64_t) = 0;
  FIELD(gs_ice_damage_upg, uint64_t) = 0;
  FIELD(gs_ice_up_tokens, List<Text>);
  FIELD(gs_poison_level, int32_t) = 0;
  FIELD(gs_poison_damage, uint64_t) = 0;
  FIELD(gs_poison_damage_upg, uint64_t) = 0;
  FIELD(gs_poison_up_tokens, List<Text>);
  FIELD(gs_electro_level, int32_t) = 0;
  FIELD(gs_electro_damage, uint64_t) = 0;
  FIELD(gs_electro_damage_upg, uint64_t) = 0;
  FIELD(gs_electro_up_tokens, List<Text>);
  FIELD(gs_beast_level, int32_t) = 0;
  FIELD(gs_beast_damage, uint64_t) = 0;
  FIELD(gs_beast_damage_upg, uint64_t) = 0;
  FIELD(gs_beast_up_tokens, List<Text>);
};

struct UpgradeArmorSlotPost {
  RECORD(UpgradeArmorSlotPost);
  FIELD(slot_type, Text);                          // "helmet"
};

// The new values of a slot for equipment. The answer contains only the fields of the slot that was upgraded.
struct UpgradeArmorSlotPack : ReceiveData {
  RECORD(UpgradeArmorSlotPack, ReceiveData);
  FIELD(equipment_tokens, int64_t) = -1;
  FIELD(equipment_tokens_gold, int64_t) = -1;
  FIELD(es_helmet_level, int32_t) = 0;
  FIELD(es_helmet_health, uint64_t) = 0;           // the health that the slot adds to its piece of equipment
  FIELD(es_helmet_health_upg, uint64_t) = 0;       // the health that the slot adds after its next upgrade
  FIELD(es_helmet_up_tokens, List<Text>);          // the price of the next upgrade: "250", "tokens_gold"
  FIELD(es_armor_level, int32_t) = 0;
  FIELD(es_armor_health, uint64_t) = 0;
  FIELD(es_armor_health_upg, uint64_t) = 0;
  FIELD(es_armor_up_tokens, List<Text>);
  FIELD(es_boots_level, int32_t) = 0;
  FIELD(es_boots_health, uint64_t) = 0;
  FIELD(es_boots_health_upg, uint64_t) = 0;
  FIELD(es_boots_up_tokens, List<Text>);
};

struct UpgradeJewelrySlotPost {
  RECORD(UpgradeJewelrySlotPost);
  FIELD(slot_type, Text);                          // "ring_2"
};

struct UpgradeJewelrySlotPack : ReceiveData {
  RECORD(UpgradeJewelrySlotPack, ReceiveData);
  FIELD(jewelry_tokens, uint64_t) = 0;
  FIELD(js_ring_1_level, int32_t) = -1;
  FIELD(js_ring_2_level, int32_t) = -1;
  FIELD(js_necklace_level, int32_t) = -1;
  FIELD(js_bracelet_1_level, int32_t) = -1;
  FIELD(js_bracelet_2_level, int32_t) = -1;
};

struct SellGadgetPack : ReceiveData {
  RECORD(SellGadgetPack, ReceiveData);
  FIELD(gadget_tokens_add, uint64_t) = 0;
  FIELD(gadget_tokens_gold_add, uint64_t) = 0;
};

struct SellArmorPack : ReceiveData {
  RECORD(SellArmorPack, ReceiveData);
  FIELD(equipment_tokens_add, uint64_t) = 0;
  FIELD(equipment_tokens_gold_add, uint64_t) = 0;
};

struct SellJewelryPack : ReceiveData {
  RECORD(SellJewelryPack, ReceiveData);
  FIELD(jewelry_tokens_add, uint64_t) = 0;
};

struct UpgradeTalentPost {
  RECORD(UpgradeTalentPost);
  FIELD(id, Text);
  FIELD(selector, Text);                           // the element or the equipment that the player chose, or empty
};

struct UpgradeTalentPack : ReceiveData {
  RECORD(UpgradeTalentPack, ReceiveData);
  FIELD(tal_pts, Text);                            // not read
  FIELD(level, int32_t) = 0;
  FIELD(tal_used_pts, uint64_t) = 0;               // the talent points that the player has spent
};

struct ResetTalentPack : ReceiveData {
  RECORD(ResetTalentPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;
  FIELD(tal_used_pts, uint64_t) = 0;
  FIELD(tal_pts, Text);                            // not read
};

struct BuyGlovesPost {
  RECORD(BuyGlovesPost);
  FIELD(id, Text);
};

struct BuyGlovesPack : ReceiveData {
  RECORD(BuyGlovesPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;
  FIELD(rb_spent, int64_t) = -1;                   // not read
  FIELD(rb_stars, int64_t) = -1;                   // not read
  FIELD(done, bool) = false;                       // the player has bought the gloves
  FIELD(glo_lvl, int32_t) = 1;                     // not read
};

struct HeroWearBannerPost {
  RECORD(HeroWearBannerPost);
  FIELD(id, int32_t) = -1;
};

struct HeroWearBannerPack : ReceiveData {
  RECORD(HeroWearBannerPack, ReceiveData);
  FIELD(done, bool) = false;
};

// Shows a piece of equipment on the hero if `vis` is 1, and hides it if `vis` is 0.
struct VisibleEquipmentPost {
  RECORD(VisibleEquipmentPost);
  FIELD(slot_type, Text);                          // "helmet"
  FIELD(vis, int32_t) = 0;
};

struct VisibleEquipmentPack : ReceiveData {
  RECORD(VisibleEquipmentPack, ReceiveData);
  FIELD(es_helmet_vis, int32_t) = -1;              // 1 if the hero shows his helmet, and 0 if it is hidden
  FIELD(es_armor_vis, int32_t) = -1;
  FIELD(es_boots_vis, int32_t) = -1;
};

struct VisibleBannerPost {
  RECORD(VisibleBannerPost);
  FIELD(vis, int32_t) = 0;                         // 1 shows the banner, and 0 hides it
};

struct VisibleBannerPack : ReceiveData {
  RECORD(VisibleBannerPack, ReceiveData);
  FIELD(banner_vis, int32_t) = -1;                 // 1 if the hero shows his banner, and 0 if it is hidden
};
