// The requests during a battle: what is sent and what the server answers. Numbers of -1 are unchanged.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/progress_data.h"

// The charge collected for the gadget of each colour.
struct GadgetsLoad {
  RECORD(GadgetsLoad);
  FIELD(fire, int32_t) = 0;
  FIELD(ice, int32_t) = 0;
  FIELD(poison, int32_t) = 0;
  FIELD(electro, int32_t) = 0;
  FIELD(beast, int32_t) = 0;
};

// One action of the battle, played in its turn. `data_str` and the maps are cells of the board.
struct BattleArr {
  RECORD(BattleArr);
  FIELD(action, Text);
  FIELD(type_, Text);
  FIELD(effect, Text);
  FIELD(damage, uint64_t) = 0;
  FIELD(fight_idx, int32_t) = 0;
  FIELD(health_opp, int64_t) = -1;
  FIELD(health_my, int64_t) = -1;
  FIELD(special, Text);
  FIELD(special_opp, Text);
  FIELD(bonus_coins, uint64_t) = 0;
  FIELD(overkill_coins, uint64_t) = 0;
  FIELD(fight_coins, uint64_t) = 0;
  FIELD(revive, int32_t) = 0;
  FIELD(win_coins, uint64_t) = 0;
  FIELD(ads_wincn, bool) = false;
  FIELD(add_attack, bool) = false;
  FIELD(double_attack, bool) = false;
  FIELD(premium_coins, uint64_t) = 0;
  FIELD(turn, int32_t) = 0;
  FIELD(buff_key, Text);
  FIELD(data_str, Text);
  FIELD(ret_map, Text);
  FIELD(ret_map_ext, Text);
  FIELD(anomaly, int32_t) = 0;
  FIELD(artifact, int32_t) = 0;
  FIELD(radiation, int32_t) = 0;
  FIELD(direction, int32_t) = 0;
  FIELD(mode, Text);
  FIELD(noise, int32_t) = 0;
  FIELD(mutants, int32_t) = 0;
  FIELD(hits, int32_t) = 1;
};

// An award for a league; `data` holds the awards of a chest as JSON text.
struct LeagueAward {
  RECORD(LeagueAward);
  FIELD(key, Text);
  FIELD(val, Text);
  FIELD(data, Text);
  FIELD(value, Text);
  FIELD(item, Ptr<ItemData>);
};

// The chain: "2:3,2:4", the first selected figure first.
struct BattleStepPost {
  RECORD(BattleStepPost);
  FIELD(path, Text);
};
// What a chain, gadget or revive has led to.
struct BattleStepPack : ReceiveData {
  RECORD(BattleStepPack, ReceiveData);
  FIELD(gadgets_load, Ptr<GadgetsLoad>) = make<GadgetsLoad>();
  FIELD(valid, bool) = false;
  FIELD(ret_map, Text);
  FIELD(ret_map_ext, Text);
  FIELD(invalid, Text);
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(coins, uint64_t) = 0;
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(pvp_awards, List<Ptr<LeagueAward>>);
  FIELD(new_level, int32_t) = 0;
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int64_t) = 0;
  FIELD(rb_stars, int64_t) = 0;
  FIELD(ads_revive_day_cnt, int32_t) = -1;
  FIELD(box_mode, bool) = false;
  FIELD(ads_box_day_cnt, int32_t) = 0;
  FIELD(premium_revive_day_cnt, int32_t) = -1;
  FIELD(moon_gloves_resource, int64_t) = -1;
  FIELD(gold_parts, int64_t) = -1;
  FIELD(jewelry_mode, bool) = false;
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(turn, int32_t) = 0;
  FIELD(gadgets_load_opp, Ptr<GadgetsLoad>);
  FIELD(path_opp_1, Text);
  FIELD(path_opp_2, Text);
  FIELD(ret_map_opp_1, Text);
  FIELD(ret_map_opp_2, Text);
  FIELD(cycle, int32_t) = 0;
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(rating_add, int32_t) = 0;
  FIELD(rb_used, bool) = false;
  FIELD(new_leagues, List<int32_t>);
  FIELD(rating_boosters, int32_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;
  FIELD(hunt_gold_parts, uint64_t) = 0;
  FIELD(hunt_box_ads_day_cnt, int32_t) = 0;
  FIELD(hunt_trophy, uint64_t) = 0;
  FIELD(tower_id, int32_t) = 0;
  FIELD(tower_box_loot, Text);
  FIELD(tower_box_free_open_add, int32_t) = 0;
  FIELD(trophies_add, int32_t) = 0;
};

// `slot`: the colour that a battery loads; `from`, `to`: the colours of the paint.
struct BattleBoosterPost {
  RECORD(BattleBoosterPost);
  FIELD(keyword, Text);
  FIELD(slot, Text);
  FIELD(from, Text);
  FIELD(to, Text);
  FIELD(mode, Text);
};
struct BattleBoosterPack : ReceiveData {
  RECORD(BattleBoosterPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(done, bool) = false;
  FIELD(health_my, int64_t) = 0;
  FIELD(health_opp, int64_t) = -1;
  FIELD(ret_map, Text);
  FIELD(ret_map_ext, Text);
  FIELD(sb_history, List<Text>);
  FIELD(gadgets_load, Ptr<GadgetsLoad>);
  FIELD(bd_day_count, int32_t) = 0;
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(coins, uint64_t) = 0;
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(pvp_awards, List<Ptr<LeagueAward>>);
  FIELD(rb_used, bool) = false;
  FIELD(rating, int32_t) = 0;
  FIELD(rating_add, int32_t) = 0;
  FIELD(rating_boosters, int32_t) = 0;
  FIELD(booster_heal, int32_t) = 0;
};

struct BattleAirstrikePack : ReceiveData {
  RECORD(BattleAirstrikePack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(health_opp, int64_t) = -1;
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(moon_gloves_resource, int64_t) = -1;
  FIELD(coins, uint64_t) = 0;
  FIELD(airstrikes, int64_t) = -1;
  FIELD(box_mode, bool) = false;
  FIELD(ads_box_day_cnt, int32_t) = 0;
  FIELD(jewelry_mode, bool) = false;
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(tower_id, int32_t) = 0;
  FIELD(tower_box_loot, Text);
  FIELD(tower_box_free_open_add, int32_t) = 0;
};

struct AdsWinPack : ReceiveData {
  RECORD(AdsWinPack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;
};

struct ChestPartPost {
  RECORD(ChestPartPost);
  FIELD(method, Text);
};
// The workshop's chest after a battle.
struct ChestPartPack : ReceiveData {
  RECORD(ChestPartPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int32_t) = 0;
  FIELD(rb_stars, int32_t) = 0;
  FIELD(resources_cnt, int64_t) = -1;
  FIELD(prize_ret, List<Ptr<AwardItem>>);
};
