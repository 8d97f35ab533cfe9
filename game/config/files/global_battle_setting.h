// The settings for battles and the hero. GlobalSettingData inherits them. The fields are grouped by features, and
// those that the client doesn't use come last. Fields that end in `open_level` hold the campaign level at which
// the player can use the feature for the first time.
#pragma once
#include "game/config/files/global_records.h"

struct GlobalBattleSetting {
  RECORD(GlobalBattleSetting);
  // Battle
  FIELD(battle_health_recovery_nextopp, int) = 0;  // health regained between two opponents, in per cent
  FIELD(battle_bonus_hit_count, BattleBonusHitCount);  // additional hits of the figures X3, X5 and X9
  FIELD(battle_revive_max, int) = 0;               // how often the player can go on after a defeat in one battle
  FIELD(revive_price, uint64_t) = 0;               // in rubies
  FIELD(premium_revive_day_limit, int) = 0;        // how often a premium player can go on for free each day
  FIELD(premium_wincoins_prcnt, int) = 0;          // extra coins for premium players, in per cent
  FIELD(gadget_load_count, int) = 0;               // figures that charge a gadget

  // Boosters
  FIELD(boosters_open_level, int) = 0;
  FIELD(boosters_turn_use_limit, int) = 0;       // boosters that the player can use in one turn
  FIELD(boosters_config, List<Ptr<BoostersConfig>>);
  FIELD(boosters_discount_state, bool) = false;  // whether one booster is cheaper each day
  FIELD(boosters_discount_value, int) = 0;       // the part of the price that is still paid, in per cent
  FIELD(boosters_discount_day_limit, int) = 0;   // how many the player can buy at the lower price each day

  // Airstrike, a booster against a strong opponent
  FIELD(airstrike_damage_from_health, int) = 0;  // per cent of the opponent's full health
  FIELD(airstrike_use_price, int) = 0;           // in rubies
  FIELD(airstrike_battle_use_count, int) = 0;    // how often it can be used in one battle
  FIELD(airstrike_day_discount, int) = 0;        // the part of the price that is still paid, in per cent
  FIELD(airstrike_discount_count, int) = 0;      // how many are cheaper each day
  FIELD(airstrike_rivals_arr, List<int>);        // the numbers of the opponents against whom it is offered: [4]

  // Anomalies. An anomaly is an additional rule that makes some battles harder, for example radiation.
  FIELD(anomaly_radiation_limit, int) = 0;        // the value at which the radiation bar is full
  FIELD(anomaly_radiation_bar_steps, List<int>);  // the values of this bar that hurt the player: [10, 20, 30]
  FIELD(anomaly_radiation_bar_vals, List<int>);   // the damage at each, in per cent of the health: [5, 10, 20]
  FIELD(anomaly_secsys_noise_limit, int) = 0;     // the noise that sets off the alarm
  FIELD(anomaly_supermutant_limit, int) = 0;      // the value of the bar at which the supermutant attacks
  FIELD(anomaly_blockage_limit, int) = 0;         // figures that clear the blocked part of the board
  FIELD(anomaly_blockage_weight, int) = 0;        // columns that are blocked (the name means "width")
  FIELD(anomaly_blockage_height, int) = 0;        // rows that are blocked

  // Rage: after some turns, all damage grows by a start value, and by a further value in each turn
  FIELD(pvp_battle_rage_cycles, int) = 0;        // the turn in which it begins
  FIELD(pvp_battle_rage_start_damage, int) = 0;  // in per cent
  FIELD(pvp_battle_rage_add_damage, int) = 0;    // in per cent
  FIELD(hunt_battle_rage_cycles, int) = 0;       // the same for the event "hunt"
  FIELD(hunt_battle_rage_start_damage, int) = 0;
  FIELD(hunt_battle_rage_add_damage, int) = 0;

  // Arena battles and the event "hunt"
  FIELD(hunt_my_buff_start_with_shield, int) = 0;  // for how many turns the buff `start_with_shield` protects
  FIELD(pvp_battle_health_up_prcnt, int) = 0;      // extra health of both players, in per cent
  FIELD(pvp_battle_valor_marks_win, int) = 0;      // valor marks for a win

  // Hero. The fields `…_from_camp_level` hold the campaign levels at which the hero's slots open.
  FIELD(gadget_slot_from_camp_level, GadgetSlotFromCampLevel);
  FIELD(gadget_slot_upgrade_open_level, int) = 0;
  FIELD(equipment_type_from_camp_level, EquipmentTypeFromCampLevel);
  FIELD(equipment_type_upgrade_open_level, int) = 0;
  FIELD(talents_reset_price, uint64_t) = 0;  // in rubies
  FIELD(change_nick_price, uint64_t) = 0;    // in rubies; the first change is free
  FIELD(gloves_open_level, int) = 0;
  FIELD(skins_list, List<Text>);             // names of the skins that every player has: ["male", "female"]
  FIELD(hunt_peaces_for_talent, int) = 0;    // pieces (`tal_pcs`) that make one talent point
  FIELD(artefacts_levels_limit, List<int>);  // pieces for each level of an artifact: [10, 20, 40, 80, 150]
  FIELD(banners_levels_limit, List<Text>);   // spins for each level of a banner: ["15", "40", "90"]

  // Jewelry
  FIELD(jewelry_type_from_camp_level, JewelryTypeFromCampLevel);
  FIELD(jewelry_slot_upgrade_price, int) = 0;                      // in jewelry tokens
  FIELD(jewelry_slot_upgrade_damage_prcnt_from_level, float) = 0;  // for each level of a slot, in per cent
  FIELD(jewelry_bonuses_by_slot_level, List<int>);  // slot levels that switch on the bonuses of a jewel: [0, 5, 10]
  FIELD(jewelry_sell_rarity_tokens, JewelrySellPriceData);
  FIELD(jewelry_collection_list, List<Ptr<JewelryCollectionData>>);
  FIELD(jewelry_collection_keys, List<Text>);  // the five jewels of a collection: ["ring1", "ring2", …]
  FIELD(jewelry_collection_parts_cnt, int) = 0;  // pieces (`legendary_part`) that make one legendary jewel
  FIELD(jewelry_box_ruby_price, int) = 0;
  FIELD(jewelry_box_pack_count, int) = 0;                          // boxes in a pack
  FIELD(jewelry_box_ads_day_cnt, int) = 0;  // boxes that can be opened for an advertisement each day
  FIELD(jewelry_box_values, JewelryBoxValues);
  FIELD(jewelry_tokens_buy_list, List<Ptr<TokenPrice>>);

  // Settings for battles that only the server uses
  FIELD(battle_vampiric_hit, int) = 0;          // health that the attacker regains, in per cent
  FIELD(battle_block, int) = 0;                 // how much a block lowers the damage, in per cent
  FIELD(battle_reflection, int) = 0;            // damage that goes back to the attacker, in per cent
  FIELD(battle_crit_hit, int) = 0;              // extra damage of a critical hit, in per cent
  FIELD(battle_boss_double_dam, int) = 0;       // per cent more damage of a colour to which the opponent is weak
  FIELD(battle_boss_resist, int) = 0;           // per cent less damage of a colour that the opponent resists
  FIELD(pvp_battle_valor_marks_lose, int) = 0;  // valor marks for a defeat

  // The file can also contain these settings, but neither the client nor the server uses them
  FIELD(battle_bot_hits, List<Text>);
  FIELD(battle_crystals_slot_effects, BattleCrystalsSlotEffects);
  FIELD(battle_dodge, int) = 0;
  FIELD(battle_bonus_coins_koef, int) = 0;
  FIELD(battle_overkill_coins_koef, int) = 0;
  FIELD(anomaly_hits_amp_prcnt, int) = 0;
  FIELD(jewelry_box_pity_cnt, int) = 0;

  // Return the settings of a booster, or null if there are none. If the file has several entries for a booster,
  // they return the one with the lowest `open_level`.
  Ptr<BoostersConfig> GetBooster(std::string_view keyword) const;
  Ptr<BoostersConfig> GetBooster(BoosterType type) const { return GetBoostersConfigByType(type); }
  Ptr<BoostersConfig> GetBoostersConfigByType(BoosterType type) const;

  // Returns how many spins a banner of this level needs for its next level. Spins are draws at an event where the
  // player wins the banner. After the last level in the settings, all levels need as many as that one.
  int GetBannerLimitByLevel(int bannerLevel) const;
  // Returns how many pieces an artifact of this level needs for its next level. After the last level in the
  // settings, all levels need as many as that one.
  int GetArtifactLimitByLevel(int artifactLevel) const;
};
