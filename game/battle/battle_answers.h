// The records of the requests during a battle. Those that end in Post are sent, and those that end in Pack are
// the server's answers. The requests themselves are in battle_requests.h.
//
// If a number in an answer is -1, the value hasn't changed. In the names of fields, "my" stands for the player's
// fighter and "opp" for the opponent. A map of the board is a text such as "1,1,3,X5,…", with a code for each cell.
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

// Tells what an anomaly does in an action. All anomalies use this enum, not only the security system:
// - `kill` and `scan`: a drone of the security system makes craters in the board, and later they are repaired.
// - `init`: the anomaly changes the board at the start of the battle.
// - `refresh`: lanterns shine again. `heal`: viruses heal the opponent. `recovery`: new zombie hands appear.
// - `tick_and_deton`, `spawn` and `dynamit_hp`: dynamite explodes, appears on the board, or hurts the player.
ENUM(SecSysMode, none, kill, scan, init, refresh, heal, recovery, tick_and_deton, spawn, dynamit_hp);

// One thing that happens in a battle, such as a hit. The actions of an answer are played one after the other.
// Which fields are set depends on the type.
struct BattleArr {
  RECORD(BattleArr);
  FIELD(action, Text);               // an ActionType name
  FIELD(type_, Text);                // a HitAttackType name
  FIELD(effect, Text);               // of a hit: the FigureType name of its element
  FIELD(damage, uint64_t) = 0;
  FIELD(fight_idx, int32_t) = 0;     // the next opponent's place in the list of bots
  FIELD(health_opp, int64_t) = -1;   // the health after this action
  FIELD(health_my, int64_t) = -1;
  FIELD(special, Text);              // HitSpecialType names: what else happens to the two sides
  FIELD(special_opp, Text);
  FIELD(bonus_coins, uint64_t) = 0;
  FIELD(overkill_coins, uint64_t) = 0;
  FIELD(fight_coins, uint64_t) = 0;  // coins for beating this opponent
  FIELD(revive, int32_t) = 0;        // how often the player has got up in this battle
  FIELD(win_coins, uint64_t) = 0;    // coins for winning the battle
  FIELD(ads_wincn, bool) = false;    // the player may watch a video for more coins
  FIELD(add_attack, bool) = false;     // an additional hit, which a perk of the fighter has brought
  FIELD(double_attack, bool) = false;  // an additional hit with a gadget, which a perk has brought
  FIELD(premium_coins, uint64_t) = 0;
  FIELD(turn, int32_t) = 0;          // against a rival: 0 in the player's move, 1 and 2 in the rival's moves
  FIELD(buff_key, Text);             // a PlayerBuffType or BossBuffType name
  FIELD(data_str, Text);             // cells of the board, such as "2:3,2:4"
  FIELD(ret_map, Text);              // the board after this action
  FIELD(ret_map_ext, Text);
  FIELD(anomaly, int32_t) = 0;       // an AnomalyType
  FIELD(artifact, int32_t) = 0;      // an ArtifactType
  FIELD(radiation, int32_t) = 0;     // `radiation`, `noise` and `mutants` are values of the anomalies' bars
  FIELD(direction, int32_t) = 0;     // where figures fall from now on
  FIELD(mode, Text);                 // a SecSysMode name
  FIELD(noise, int32_t) = 0;
  FIELD(mutants, int32_t) = 0;
  FIELD(hits, int32_t) = 1;          // how many volleys the turret fires

  // The server doesn't send the following members. The client sets them.
  Ptr<HitStep> hitStep;       // made by Init, only for hits
  int HitCount = 1;           // as how many hits this one counts, for example 3 for the figure X3
  bool isLastAction = false;
  bool IsShowCharge = false;  // before this hit, the rival's chain must be shown

  // If this action is a hit, creates its `hitStep`. `lineType` is the colour of the chain.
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
  bool IsHealthMy() const { return health_my >= 0; }  // false if the action doesn't contain this health
  bool IsHealthOpp() const { return health_opp >= 0; }
  uint64_t HealthMy() const { return IsHealthMy() ? health_my : 0; }
  uint64_t HealthOpp() const { return IsHealthOpp() ? health_opp : 0; }
  List<CellPosition> GetPositionMap() const;  // the cells in `data_str`
};

// An award for reaching a league of the arena.
struct LeagueAward {
  RECORD(LeagueAward);
  FIELD(key, Text);            // the name or the number of an AwardType
  FIELD(val, Text);            // how many
  FIELD(data, Text);           // for a chest: the list of its awards, as JSON
  FIELD(value, Text);          // for a booster: the name or the number of its BoosterType
  FIELD(item, Ptr<ItemData>);  // for a gadget

  ::AwardType AwardType() const { return enumOfNameOrNumber(key, ::AwardType::none); }
  ::BoosterType BoosterType() const { return enumOfNameOrNumber(value, ::BoosterType::none); }
  uint64_t Count() const;
  List<Ptr<AwardItem>> Awards() const;  // what the player gets; for a chest, the awards in it
};

// Sent when the player has drawn a chain. `path` lists its cells in the order of drawing, such as "2:3,2:4".
struct BattleStepPost {
  RECORD(BattleStepPost);
  BattleStepPost() = default;
  explicit BattleStepPost(Text chain) : path(std::move(chain)) {}
  FIELD(path, Text);
};

// The server's answer to a chain, to the use of a gadget, or to getting up after a defeat. The request calls Init
// or InitPVP when it has received the answer. Then GetNext returns the actions to play, one after the other.
struct BattleStepPack : ReceiveData {
  RECORD(BattleStepPack, ReceiveData);
  FIELD(gadgets_load, Ptr<GadgetsLoad>) = make<GadgetsLoad>();
  FIELD(valid, bool) = false;                   // the server has accepted the chain
  FIELD(ret_map, Text);                         // the board after the chain
  FIELD(ret_map_ext, Text);
  FIELD(invalid, Text);                         // the server's board, if the chain isn't possible there
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(coins, uint64_t) = 0;                   // all coins that the player has now
  FIELD(items, List<Ptr<AwardItem>>);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(pvp_awards, List<Ptr<LeagueAward>>);
  FIELD(new_level, int32_t) = 0;
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int64_t) = 0;                 // not used by the client
  FIELD(rb_stars, int64_t) = 0;                 // not used by the client
  FIELD(ads_revive_day_cnt, int32_t) = -1;      // how often the player has got up today for a video
  FIELD(box_mode, bool) = false;                // the victory brings the chest of a workshop on the map
  FIELD(ads_box_day_cnt, int32_t) = 0;
  FIELD(premium_revive_day_cnt, int32_t) = -1;  // how often the player has got up today with premium
  FIELD(moon_gloves_resource, int64_t) = -1;    // not used by the client
  FIELD(gold_parts, int64_t) = -1;              // not used by the client
  FIELD(jewelry_mode, bool) = false;            // the victory opens the chest in `jewelry_box`
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(turn, int32_t) = 0;                     // against a rival: which of the player's two moves this answers
  FIELD(gadgets_load_opp, Ptr<GadgetsLoad>);    // not used by the client
  FIELD(path_opp_1, Text);                      // the rival's two chains, and the boards after them
  FIELD(path_opp_2, Text);
  FIELD(ret_map_opp_1, Text);
  FIELD(ret_map_opp_2, Text);
  FIELD(cycle, int32_t) = 0;                    // the round; in late ones, everybody hits harder
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(rating_add, int32_t) = 0;
  FIELD(rb_used, bool) = false;                 // a rating booster has counted for this victory
  FIELD(new_leagues, List<int32_t>);            // the leagues that the player has reached by this victory
  FIELD(rating_boosters, int32_t) = 0;
  FIELD(hunt_tokens, uint64_t) = 0;             // not used by the client
  FIELD(hunt_gold_parts, uint64_t) = 0;         // not used by the client
  FIELD(hunt_box_ads_day_cnt, int32_t) = 0;     // not used by the client
  FIELD(hunt_trophy, uint64_t) = 0;             // not used by the client
  FIELD(tower_id, int32_t) = 0;                 // a TowerType
  FIELD(tower_box_loot, Text);                  // awards and their numbers, such as "coins:100;ruby:5"
  FIELD(tower_box_free_open_add, int32_t) = 0;
  FIELD(trophies_add, int32_t) = 0;

  // Some actions are played at a fixed point of the turn. Init moves them from `battle_arr` into these lists.
  List<Ptr<BattleArr>> BuffStartTurnBattleArr;   // buffs that are played at the start of the turn
  List<Ptr<BattleArr>> BuffStartBossBattleArr;   // buffs that are played before the boss attacks
  List<Ptr<BattleArr>> BuffEndTurnBattleArr;     // buffs that are played at the end of the turn
  List<Ptr<BattleArr>> AnomalyEndTurnBattleArr;  // what the battle's anomaly does at the end of the turn

  int RatingAddBattleBuy = 0;  // the rating from a booster that was bought after the battle
  bool LineStep = false;       // this is the answer to a chain
  int ShowedEnemyTurn = 0;     // the rival's move that was announced last
  bool isGadgetAttack = false;

  // Prepare the answer for playing. Call one of them once: InitPVP in a battle against another player, and Init in
  // any other battle.
  void Init();
  void InitPVP();

  Ptr<BattleArr> GetNext();  // removes the first action from `battle_arr` and returns it, or null
  void RemoveBattleArr(const Ptr<BattleArr>& action) { std::erase(battle_arr, action); }
  BattleResult GetBattleResult() const { return _result; }
  int GetRevive() const;
  Text GetChainByTurn(int move) const { return ByMove(move, path_opp_1, path_opp_2); }
  Text GetMapByTurn(int move) const { return ByMove(move, ret_map_opp_1, ret_map_opp_2); }
  // Returns true if this is the player's first victory in the arena, which brings him into the first league.
  bool IsFistLeague() const { return !new_leagues.empty() && new_leagues[0] == 1; }
  ::TowerType TowerType() const { return static_cast<::TowerType>(tower_id); }

  // Add the awards of a battle against another player to `items`. A defeat can bring valor marks, too.
  void AddRivalAwards();       // the valor marks, the trophies and the league's awards
  void AddAwardStartTicket();  // the tickets for the player's first victory
  // Adds the rating and the awards of a rating booster that the player has bought after the battle.
  void SetFromArenaBuyRating(const ArenaBuyRatingBoosterPack& answer);

 private:
  static Text ByMove(int move, const Text& first, const Text& second) {
    if (move == 1) return first;
    if (move == 2) return second;
    return {};
  }

  void MoveActionsToOtherLists();
  List<Ptr<BattleArr>>& ListFor(const BattleArr& action);
  void InitActions();
  void InitRivalActions();
  void FindResult();
  void AddMissingAlarm();
  void AddTowerLootToAwards();
  void AddAwardValorMarks();
  void AddAwardTrophies();
  void AddLeagueAwards(const List<Ptr<LeagueAward>>& leagueAwards);

  BattleResult _result = BattleResult::leave;
};

// Sent when the player uses a gadget. `slot` is the colour of the gadget, as a FigureType name.
struct BattleGadgetPost {
  RECORD(BattleGadgetPost);
  BattleGadgetPost() = default;
  explicit BattleGadgetPost(Text colour) : slot(std::move(colour)) {}
  FIELD(slot, Text);
};

// Returns the text for the field `mode` of a request: "normal" for BattleType::none, and
// otherwise the name of the type.
Text BattleMode(BattleType type);

struct BattleAutoVortexPost {
  RECORD(BattleAutoVortexPost);
  explicit BattleAutoVortexPost(BattleType type = BattleType::none) : mode(BattleMode(type)) {}
  FIELD(mode, Text);
  FIELD(blockage, int32_t) = 0;  // 1 if the anomaly "blockage" covers a part of the board
};

// Sent when the player lets his fighter get up after a defeat. `currency` is how he pays for it:
// "ads", "ruby" or "premium".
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

// Sent when the player uses a booster.
struct BattleBoosterPost {
  RECORD(BattleBoosterPost);
  FIELD(keyword, Text);  // a BoosterType name
  FIELD(slot, Text);     // for the battery: the colour of the gadget to charge
  FIELD(from, Text);     // for the paint: figures of this colour get the colour `to`
  FIELD(to, Text);
  FIELD(mode, Text);

  BattleBoosterPost() = default;
  BattleBoosterPost(Text booster, BattleType type);
  BattleBoosterPost(Text booster, FigureType gadget, BattleType type);
  BattleBoosterPost(Text booster, FigureType fromColour, FigureType toColour, BattleType type);
  void SetMode(BattleType type);  // with BattleType::none, the form contains no mode
};

struct BattleBoosterPack : ReceiveData {
  RECORD(BattleBoosterPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(done, bool) = false;         // for clock, shield and rage: the booster works in the next turn
  FIELD(health_my, int64_t) = 0;
  FIELD(health_opp, int64_t) = -1;
  FIELD(ret_map, Text);
  FIELD(ret_map_ext, Text);
  FIELD(sb_history, List<Text>);     // the cells that the hammer hits, in this order
  FIELD(gadgets_load, Ptr<GadgetsLoad>);
  FIELD(bd_day_count, int32_t) = 0;  // how many discounts the player has used today
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(coins, uint64_t) = 0;
  FIELD(valor_marks_add, int32_t) = 0;
  FIELD(pvp_awards, List<Ptr<LeagueAward>>);
  FIELD(rb_used, bool) = false;
  FIELD(rating, int32_t) = 0;
  FIELD(rating_add, int32_t) = 0;
  FIELD(rating_boosters, int32_t) = 0;
  FIELD(booster_heal, int32_t) = 0;  // above 0 if a perk has healed the player

  uint64_t HealthMy() const { return std::max<int64_t>(health_my, 0); }
  uint64_t HealthOpp() const { return std::max<int64_t>(health_opp, 0); }
  bool IsHeal() const { return booster_heal > 0; }
  List<CellPosition> GetHitsSoftBlock() const;  // the cells in `sb_history`
};

// The answer to the use of the rocket.
struct BattleAirstrikePack : ReceiveData {
  RECORD(BattleAirstrikePack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(health_opp, int64_t) = -1;
  FIELD(battle_arr, List<Ptr<BattleArr>>);
  FIELD(awards, List<Ptr<AwardItem>>);
  FIELD(moon_gloves_resource, int64_t) = -1;
  FIELD(coins, uint64_t) = 0;
  FIELD(airstrikes, int64_t) = -1;  // how many rockets the player has left
  FIELD(box_mode, bool) = false;
  FIELD(ads_box_day_cnt, int32_t) = 0;
  FIELD(jewelry_mode, bool) = false;
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(tower_id, int32_t) = 0;
  FIELD(tower_box_loot, Text);
  FIELD(tower_box_free_open_add, int32_t) = 0;
};

// The answer after a video that brings more coins for a victory.
struct AdsWinPack : ReceiveData {
  RECORD(AdsWinPack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;
};

// Sent to open the chest of the workshop after a battle.
struct ChestPartPost {
  RECORD(ChestPartPost);
  ChestPartPost() = default;
  explicit ChestPartPost(ChestOpenType type) : method(nameOf(type)) {}
  FIELD(method, Text);
};
struct ChestPartPack : ReceiveData {
  RECORD(ChestPartPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int32_t) = 0;
  FIELD(rb_stars, int32_t) = 0;
  FIELD(resources_cnt, int64_t) = -1;  // the player's total of common_resource
  FIELD(prize_ret, List<Ptr<AwardItem>>);

  void Init();
};
