// The part of the global settings that tunes battles and the hero.
#pragma once
#include "game/config/files/global_records.h"

struct GlobalBattleSetting {
  RECORD(GlobalBattleSetting);
  // Battle
  FIELD(battle_health_recovery_nextopp, int) = 0;
  FIELD(battle_bonus_hit_count, BattleBonusHitCount);
  FIELD(battle_revive_max, int) = 0;
  FIELD(revive_price, uint64_t) = 0;
  FIELD(premium_revive_day_limit, int) = 0;
  FIELD(premium_wincoins_prcnt, int) = 0;
  FIELD(gadget_load_count, int) = 0;
  FIELD(boosters_open_level, int) = 0;
  FIELD(boosters_turn_use_limit, int) = 0;
  FIELD(boosters_config, List<Ptr<BoostersConfig>>);
  FIELD(boosters_discount_state, bool) = false;
  FIELD(boosters_discount_value, int) = 0;
  FIELD(boosters_discount_day_limit, int) = 0;
  FIELD(airstrike_damage_from_health, int) = 0;
  FIELD(airstrike_use_price, int) = 0;
  FIELD(airstrike_battle_use_count, int) = 0;
  FIELD(airstrike_day_discount, int) = 0;
  FIELD(airstrike_discount_count, int) = 0;
  FIELD(airstrike_rivals_arr, List<int>);
  FIELD(anomaly_radiation_limit, int) = 0;
  FIELD(anomaly_radiation_bar_steps, List<int>);
  FIELD(anomaly_radiation_bar_vals, List<int>);
  FIELD(anomaly_secsys_noise_limit, int) = 0;
  FIELD(anomaly_supermutant_limit, int) = 0;
  FIELD(anomaly_blockage_limit, int) = 0;
  FIELD(anomaly_blockage_weight, int) = 0;
  FIELD(anomaly_blockage_height, int) = 0;
  FIELD(pvp_battle_rage_cycles, int) = 0;
  FIELD(pvp_battle_rage_start_damage, int) = 0;
  FIELD(pvp_battle_rage_add_damage, int) = 0;
  FIELD(hunt_battle_rage_cycles, int) = 0;
  FIELD(hunt_battle_rage_start_damage, int) = 0;
  FIELD(hunt_battle_rage_add_damage, int) = 0;
  FIELD(hunt_my_buff_start_with_shield, int) = 0;
  FIELD(pvp_battle_health_up_prcnt, int) = 0;
  FIELD(pvp_battle_valor_marks_win, int) = 0;
  // Carried in the file, not used by the game:
  FIELD(battle_bot_hits, List<Text>);
  FIELD(battle_crystals_slot_effects, BattleCrystalsSlotEffects);
  FIELD(battle_vampiric_hit, int) = 0;
  FIELD(battle_block, int) = 0;
  FIELD(battle_dodge, int) = 0;
  FIELD(battle_reflection, int) = 0;
  FIELD(battle_crit_hit, int) = 0;
  FIELD(battle_bonus_coins_koef, int) = 0;
  FIELD(battle_overkill_coins_koef, int) = 0;
  FIELD(battle_boss_double_dam, int) = 0;
  FIELD(battle_boss_resist, int) = 0;
  FIELD(anomaly_hits_amp_prcnt, int) = 0;
  FIELD(pvp_battle_valor_marks_lose, int) = 0;

  // Hero
  FIELD(gadget_slot_from_camp_level, GadgetSlotFromCampLevel);
  FIELD(gadget_slot_upgrade_open_level, int) = 0;
  FIELD(equipment_type_from_camp_level, EquipmentTypeFromCampLevel);
  FIELD(equipment_type_upgrade_open_level, int) = 0;
  FIELD(talents_reset_price, uint64_t) = 0;
  FIELD(change_nick_price, uint64_t) = 0;
  FIELD(gloves_open_level, int) = 0;
  FIELD(skins_list, List<Text>);
  FIELD(hunt_peaces_for_talent, int) = 0;
  FIELD(artefacts_levels_limit, List<int>);
  FIELD(banners_levels_limit, List<Text>);
  FIELD(jewelry_type_from_camp_level, JewelryTypeFromCampLevel);
  FIELD(jewelry_slot_upgrade_price, int) = 0;
  FIELD(jewelry_slot_upgrade_damage_prcnt_from_level, float) = 0;
  FIELD(jewelry_bonuses_by_slot_level, List<int>);
  FIELD(jewelry_sell_rarity_tokens, JewelrySellPriceData);
  FIELD(jewelry_collection_list, List<Ptr<JewelryCollectionData>>);
  FIELD(jewelry_collection_keys, List<Text>);
  FIELD(jewelry_collection_parts_cnt, int) = 0;
  FIELD(jewelry_box_ruby_price, int) = 0;
  FIELD(jewelry_box_pack_count, int) = 0;
  FIELD(jewelry_box_ads_day_cnt, int) = 0;
  FIELD(jewelry_box_values, JewelryBoxValues);
  FIELD(jewelry_tokens_buy_list, List<Ptr<TokenPrice>>);
  // Carried in the file, not used by the game:
  FIELD(jewelry_box_pity_cnt, int) = 0;

  // None when there is no such booster. Of several of one type the one that opens first.
  Ptr<BoostersConfig> GetBooster(std::string_view keyword) const;
  Ptr<BoostersConfig> GetBooster(BoosterType type) const { return GetBoostersConfigByType(type); }
  Ptr<BoostersConfig> GetBoostersConfigByType(BoosterType type) const;
  // A level beyond the list has the last entry's limit.
  int GetBannerLimitByLevel(int bannerLevel) const;
  // Returns how many pieces an artifact of this level needs for the next one. A level beyond the list has the last
  // entry's limit.
  int GetArtifactLimitByLevel(int artifactLevel) const;
};
