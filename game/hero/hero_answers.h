// The hero's requests: what is sent and what the server answers. Totals of -1 are unchanged.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/competition_data.h"
#include "game/player/progress_data.h"

// The full lists of what the player owns.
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
  FIELD(damage_upgraded, uint64_t) = 0;
  FIELD(damage_up_coins, uint64_t) = 0;
  FIELD(ads_upgrade_damage_cnt, int32_t) = 0;
};
struct UpgradeHealthPack : ReceiveData {
  RECORD(UpgradeHealthPack, ReceiveData);
  FIELD(coins, uint64_t) = 0;
  FIELD(health_level, int32_t) = 0;
  FIELD(health, uint64_t) = 0;
  FIELD(health_upgraded, uint64_t) = 0;
  FIELD(health_up_coins, uint64_t) = 0;
  FIELD(ads_upgrade_health_cnt, int32_t) = 0;
};

struct UpgradeGadgetSlotPost {
  RECORD(UpgradeGadgetSlotPost);
  FIELD(slot_type, Text);
};
// Only the upgraded slot's fields are sent.
struct UpgradeGadgetSlotPack : ReceiveData {
  RECORD(UpgradeGadgetSlotPack, ReceiveData);
  FIELD(gadget_tokens, int64_t) = -1;
  FIELD(gadget_tokens_gold, int64_t) = -1;
  FIELD(gs_fire_level, int32_t) = 0;
  FIELD(gs_fire_damage, uint64_t) = 0;
  FIELD(gs_fire_damage_upg, uint64_t) = 0;
  FIELD(gs_fire_up_tokens, List<Text>);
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
  FIELD(slot_type, Text);
};
// Only the upgraded slot's fields are sent.
struct UpgradeArmorSlotPack : ReceiveData {
  RECORD(UpgradeArmorSlotPack, ReceiveData);
  FIELD(equipment_tokens, int64_t) = -1;
  FIELD(equipment_tokens_gold, int64_t) = -1;
  FIELD(es_helmet_level, int32_t) = 0;
  FIELD(es_helmet_health, uint64_t) = 0;
  FIELD(es_helmet_health_upg, uint64_t) = 0;
  FIELD(es_helmet_up_tokens, List<Text>);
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
  FIELD(slot_type, Text);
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

// `selector`: the figure or equipment that a talent is bought for.
struct UpgradeTalentPost {
  RECORD(UpgradeTalentPost);
  FIELD(id, Text);
  FIELD(selector, Text);
};
struct UpgradeTalentPack : ReceiveData {
  RECORD(UpgradeTalentPack, ReceiveData);
  FIELD(tal_pts, Text);
  FIELD(level, int32_t) = 0;
  FIELD(tal_used_pts, uint64_t) = 0;
};
struct ResetTalentPack : ReceiveData {
  RECORD(ResetTalentPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;
  FIELD(tal_used_pts, uint64_t) = 0;
  FIELD(tal_pts, Text);
};

struct BuyGlovesPost {
  RECORD(BuyGlovesPost);
  FIELD(id, Text);
};
struct BuyGlovesPack : ReceiveData {
  RECORD(BuyGlovesPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;
  FIELD(rb_spent, int64_t) = -1;
  FIELD(rb_stars, int64_t) = -1;
  FIELD(done, bool) = false;
  FIELD(glo_lvl, int32_t) = 1;
};
struct HeroWearBannerPost {
  RECORD(HeroWearBannerPost);
  FIELD(id, int32_t) = -1;
};
struct HeroWearBannerPack : ReceiveData {
  RECORD(HeroWearBannerPack, ReceiveData);
  FIELD(done, bool) = false;
};

struct VisibleEquipmentPost {
  RECORD(VisibleEquipmentPost);
  FIELD(slot_type, Text);
  FIELD(vis, int32_t) = 0;
};
struct VisibleEquipmentPack : ReceiveData {
  RECORD(VisibleEquipmentPack, ReceiveData);
  FIELD(es_helmet_vis, int32_t) = -1;
  FIELD(es_armor_vis, int32_t) = -1;
  FIELD(es_boots_vis, int32_t) = -1;
};
struct VisibleBannerPost {
  RECORD(VisibleBannerPost);
  FIELD(vis, int32_t) = 0;
};
struct VisibleBannerPack : ReceiveData {
  RECORD(VisibleBannerPack, ReceiveData);
  FIELD(banner_vis, int32_t) = -1;
};
