// The requests during a battle: what is sent and what the server answers. Numbers of -1 are unchanged.
#pragma once
#include "game/battle/gadgets_load.h"
#include "game/board/grid/cell_position.h"
#include "game/net/receive_data.h"
#include "game/player/progress_data.h"

struct ArenaBuyRatingBoosterPack;
struct HitStep;

ENUM(ActionType,
     none, hit_my, hit_opp, next_opp, you_lose, you_win, revive, hit_opp_gadget, resurect_my, resurect_opp, boss_buff, aidkit,
     my_buff, mine, anomaly, radia_bar, radiation, artifact, antigravity, secsys_bar, ritual_knife, supermutant_bar,
     healing_potion, lava_damage, turret);

// What an anomaly does in an action.
ENUM(SecSysMode, none, kill, scan, init, refresh, heal, recovery, tick_and_deton, spawn, dynamit_hp);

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

  Ptr<HitStep> hitStep;                    // of the hits, made by Init
  int HitCount = 1;                        // the blows of its animation
  bool isLastAction = false;
  bool IsShowCharge = false;               // the rival's chain is shown before it

  void Init(FigureType lineType);
  ::ActionType ActionType() const { return enumOf(action, ::ActionType::none); }
  ::PlayerBuffType PlayerBuffType() const { return enumOf(buff_key, ::PlayerBuffType::none); }
  ::BossBuffType BossBuffType() const { return enumOf(buff_key, ::BossBuffType::none); }
  ::SecSysMode SecSysMode() const { return enumOf(mode, ::SecSysMode::none); }
  ::AnomalyType AnomalyType() const { return static_cast<::AnomalyType>(anomaly); }
  ::ArtifactType ArtifactType() const { return static_cast<::ArtifactType>(artifact); }
  FigureType Effect() const { return enumOf(effect, FigureType::none); }
  HitSpecialType Special() const { return enumOf(special, HitSpecialType::none); }
  HitSpecialType SpecialOpp() const { return enumOf(special_opp, HitSpecialType::none); }
  bool IsHealthMy() const { return health_my >= 0; }
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }
  List<CellPosition> GetPositionMap() const;       // the cells of `data_str`
};

// An award for a league; `data` holds the awards of a chest as JSON text.
struct LeagueAward {
  RECORD(LeagueAward);
  FIELD(key, Text);
  FIELD(val, Text);
  FIELD(data, Text);
  FIELD(value, Text);
  FIELD(item, Ptr<ItemData>);

  ::AwardType AwardType() const { return enumOfNameOrNumber(key, ::AwardType::none); }
  ::BoosterType BoosterType() const { return enumOfNameOrNumber(value, ::BoosterType::none); }
  uint64_t Count() const;
  List<Ptr<AwardItem>> Awards() const;     // as the player is shown them
};

// The chain: "2:3,2:4", the first selected figure first.
struct BattleStepPost {
  RECORD(BattleStepPost);
  BattleStepPost() = default;
  explicit BattleStepPost(Text chain) : path(std::move(chain)) {}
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

  // Actions that Init takes out of `battle_arr`: each list has its own moment in the turn.
  List<Ptr<BattleArr>> AnomalyEndTurnBattleArr, BuffStartBossBattleArr, BuffEndTurnBattleArr, BuffStartTurnBattleArr;
  int RatingAddBattleBuy = 0;              // what a rating booster bought after the battle has brought
  bool LineStep = false;                   // it answers a chain
  int ShowedEnemyTurn = 0;                 // the rival's move that has been shown
  bool isGadgetAttack = false;

  // One of the two prepares an answer, once.
  void Init();
  void InitPVP();

  Ptr<BattleArr> GetNext();                // takes the first action off the list; none at its end
  void RemoveBattleArr(const Ptr<BattleArr>& action) { std::erase(battle_arr, action); }
  BattleResult GetBattleResult() const { return _result; }
  int GetRevive() const;
  Text GetChainByTurn(int move) const { return move == 1 ? path_opp_1 : move == 2 ? path_opp_2 : Text(); }
  Text GetMapByTurn(int move) const { return move == 1 ? ret_map_opp_1 : move == 2 ? ret_map_opp_2 : Text(); }
  bool IsFistLeague() const { return !new_leagues.empty() && new_leagues[0] == 1; }
  ::TowerType TowerType() const { return static_cast<::TowerType>(tower_id); }

  // What a battle against a rival has brought goes into `items`.
  void AddRivalAwards();                   // the next three
  void AddAwardValorMarks();
  void AddAwardTrophies();
  void AddLeagueAwards(const List<Ptr<LeagueAward>>& leagueAwards);
  void AddAwardStartTicket();
  void SetFromArenaBuyRating(const ArenaBuyRatingBoosterPack& answer);

 private:
  void SortOutActions();
  void MarkActions();
  void MarkRivalActions();
  void FindResult();
  void AddMissingAlarm();
  void AddTowerLoot();

  BattleResult _result = BattleResult::leave;
};

// `slot`: the colour of the gadget that is fired.
struct BattleGadgetPost {
  RECORD(BattleGadgetPost);
  BattleGadgetPost() = default;
  explicit BattleGadgetPost(Text colour) : slot(std::move(colour)) {}
  FIELD(slot, Text);
};

// The `mode` of a form: "normal" for ordinary battles, which pass `none`, else the kind's name.
Text BattleMode(BattleType type);

struct BattleAutoVortexPost {
  RECORD(BattleAutoVortexPost);
  explicit BattleAutoVortexPost(BattleType type = BattleType::none) : mode(BattleMode(type)) {}
  FIELD(mode, Text);
  FIELD(blockage, int32_t) = 0;            // 1: a part of the board is covered
};

// `currency`: "ads", "ruby" or "premium".
struct BattleRevivePost {
  RECORD(BattleRevivePost);
  BattleRevivePost() = default;
  BattleRevivePost(ResourceType paidWith, Text battleMode) : currency(nameOf(paidWith)), mode(std::move(battleMode)) {}
  FIELD(currency, Text);
  FIELD(mode, Text);
};

struct BattleExitPost {
  RECORD(BattleExitPost);
  explicit BattleExitPost(BattleType type = BattleType::none) : mode(BattleMode(type)) {}
  FIELD(mode, Text);
};

// `slot`: the colour that a battery loads; `from`, `to`: the colours of the paint.
struct BattleBoosterPost {
  RECORD(BattleBoosterPost);
  FIELD(keyword, Text);
  FIELD(slot, Text);
  FIELD(from, Text);
  FIELD(to, Text);
  FIELD(mode, Text);

  BattleBoosterPost() = default;
  BattleBoosterPost(Text booster, BattleType type);
  BattleBoosterPost(Text booster, FigureType gadget, BattleType type);
  BattleBoosterPost(Text booster, FigureType fromColour, FigureType toColour, BattleType type);
  void SetMode(BattleType type);           // `none` sends no mode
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

  uint64_t HealthMy() const { return std::max<int64_t>(health_my, 0); }
  uint64_t HealthOpp() const { return std::max<int64_t>(health_opp, 0); }
  bool IsHeal() const { return booster_heal > 0; }
  List<CellPosition> GetHitsSoftBlock() const;     // where the hammer strikes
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
  ChestPartPost() = default;
  explicit ChestPartPost(ChestOpenType type) : method(nameOf(type)) {}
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

  void Init();
};
