// The requests that start a battle, and their answer, BattlePack. It contains all that the server has decided before
// the first move, such as the fighters and the board.
//
//   auto battle = co_await BattleSendServerData::Request();
//   if (!HasBattle(battle)) co_return;
//   battle->battle_data->SetBattleType(BattleType::campaign, "home", level);
//   co_await battleController->Initialization(battle);
//
// In the names of fields, "my" stands for the player's fighter and "opp" for the opponent.
#pragma once
#include "game/battle/battle_answers.h"
#include "game/board/fighters/battle_character_data.h"
#include "game/board/grid/board_data.h"
#include "game/net/server_data.h"

struct BattlePack;
struct LevelFinishStatData;
struct LevelStartStatData;
struct ResultBattleStatData;
struct StageFinishStatData;
struct StageStartStatData;

struct BattlePost {
  RECORD(BattlePost);
  BattlePost() = default;
  explicit BattlePost(BattleType type, int32_t place = -1) : type_(nameOf(type)), glo_id(place) {}
  BattlePost(BattleType type, Text key) : type_(nameOf(type)), moo_key(std::move(key)) {}
  FIELD(type_, Text);                      // a BattleType name; empty for the campaign
  FIELD(glo_id, int32_t) = -1;             // the place on the global map
  FIELD(moo_key, Text);                    // the place on an event's map
};

// The battle itself: its place, the fighters' health, the opponents and the board. Lists are texts with commas
// between the entries. An element, such as fire or ice, is stored as its FigureType name.
struct BattleData {
  RECORD(BattleData);
  FIELD(boss_id, int32_t) = -1;            // with `boss_key`: the player fights only this boss, and no bots
  FIELD(boss_key, Text);
  FIELD(type_, Text);
  FIELD(glo_id, int32_t) = 0;
  FIELD(glo_type, Text);                   // a MapIconType name
  FIELD(level, int32_t) = 0;
  FIELD(level_opp, int32_t) = 0;
  FIELD(bots, Text);                       // the keywords of the opponents, in the order in which they fight
  FIELD(fight_idx, int32_t) = 0;           // the index of the present opponent in `bots`
  FIELD(health_my, uint64_t) = 0;
  FIELD(health_opp, uint64_t) = 0;
  FIELD(health_my_max, uint64_t) = 0;
  FIELD(health_opp_max, uint64_t) = 0;
  FIELD(map, Text);
  FIELD(map_ext, Text);
  FIELD(boss_double_dam, Text);            // the element that hurts the boss twice
  FIELD(boss_resist, Text);                // the elements that the boss resists
  FIELD(boss_resist2, Text);
  FIELD(boss_resist3, Text);
  FIELD(boss_resist_off, int32_t) = 0;     // the number of a resistance that doesn't work, from 1; 0: all work
  FIELD(boss_double_dam_off, int32_t) = 0; // 1 if `boss_double_dam` doesn't work
  FIELD(resists, Text);                    // for each bot, the element that it resists
  FIELD(revive, int32_t) = 0;              // how often the player has got up after a defeat
  FIELD(booster_use_count, int32_t) = 0;   // how many boosters the player has used in this turn
  FIELD(booster_use_arr, List<Text>);      // the boosters that are active from the start of the battle
  FIELD(location, Text);
  FIELD(cycle, int32_t) = 0;
  FIELD(turn, int32_t) = 0;
  FIELD(gold_coins, uint64_t) = 0;

  // The server doesn't send the following members. The client sets them.
  Ptr<BattleCharacterData> Player;
  Ptr<BattleCharacterData> Enemy;          // another player's fighter; null if the player fights against bots
  List<Ptr<BattleCharacterData>> Bots;
  ::BattleType BattleType = ::BattleType::none;
  Ptr<BoardData> Board = make<BoardData>();

  // The following members are only for analytics.
  Text PopupId;                            // the screen from which the battle was started
  Text StartBooster;
  int32_t LevelNumber = 0;
  ResourceType CostBattleType = ResourceType::none;
  int32_t CostBattle = 0;

  // BattlePack::Init calls these functions once, when the server's answer has arrived.
  void Init(const BattlePack& pack);       // creates the player's fighter, and fills the board
  void InitEnemy(const BattlePack& pack);  // creates the fighter of another player
  void InitBots();                         // creates all bots

  // Makes the next bot the present opponent, and returns him. `action` contains his index and his health. Returns
  // null if there is no bot with this index.
  Ptr<BattleCharacterData> InitBot(const BattleArr& action);
  // Returns the fighter against whom the player fights now: `Enemy`, or one of `Bots`.
  Ptr<BattleCharacterData> Opponent() const;

  void SetBattleType(::BattleType type, const Text& popupId, int32_t levelNumber) {
    BattleType = type;
    PopupId = popupId;
    LevelNumber = levelNumber;
  }
  void SetStartBooster(const Text& booster) { StartBooster = booster; }
  void SetBattleCost(ResourceType type, int32_t count) {
    CostBattleType = type;
    CostBattle = count;
  }

  MapIconType GlobalMapType() const { return enumOf(glo_type, MapIconType::none); }
  bool IsWorkshop() const { return GlobalMapType() == MapIconType::enemy_workshop; }
  bool IsRevive(int max) const { return revive < max; }  // the player may revive his fighter once more
  void SetRevive(int count) { revive = count; }
  void SetIndexFight(int index) { fight_idx = index; }

  List<BoosterType> GetBoosterUseArr() const;
  bool IsUseBooster() const;  // the player may use one more booster in this turn
  bool IsUsePVPBooster() const { return booster_use_count < 1; }
  void AddUseBooster() { ++booster_use_count; }
  void ResetBooster() { booster_use_count = 0; }
  bool IsLockHammer() const { return !Board->HasBlockForHammer(); }

 private:
  Ptr<BattleCharacterData> NewSingleBoss() const;
  Ptr<BattleCharacterData> NewBot(const Text& keyword, int index) const;
  void MakeBoss(BattleCharacterData& bot) const;
};

// A buff of a boss. If a boss has the same buff three times, the server sends three of these records.
struct BossBuff {
  RECORD(BossBuff);
  FIELD(buff_key, Text);
  FIELD(value, int32_t) = 0;

  ::BossBuffType BossBuffType() const { return enumOf(buff_key, ::BossBuffType::none); }
};

// The answer to the start of a battle. A field that ends in `_vis` is 1 if the fighter shows this piece of equipment
// or his banner.
struct BattlePack : ReceiveData {
  using BattleData = ::BattleData;
  RECORD(BattlePack, ReceiveData);
  FIELD(no_event, bool) = false;            // the event is over, so there is no battle
  FIELD(battle_data, Ptr<::BattleData>);
  FIELD(gadgets, List<Ptr<ItemData>>);
  FIELD(equipment, List<Ptr<ItemData>>);
  FIELD(gadgets_opp, List<Ptr<ItemData>>);
  FIELD(equipment_opp, List<Ptr<ItemData>>);
  FIELD(nick_opp, Text);
  FIELD(nick, Text);
  FIELD(skin, Text);
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;
  FIELD(banner_id_opp, int32_t) = 0;
  FIELD(banner_vis, int32_t) = 0;
  FIELD(banner_vis_opp, int32_t) = 0;
  FIELD(es_helmet_vis, int32_t) = 0;
  FIELD(es_armor_vis, int32_t) = 0;
  FIELD(es_boots_vis, int32_t) = 0;
  FIELD(skin_opp, Text);
  FIELD(gloves_id_opp, int32_t) = 0;
  FIELD(es_helmet_vis_opp, int32_t) = 0;
  FIELD(es_armor_vis_opp, int32_t) = 0;
  FIELD(es_boots_vis_opp, int32_t) = 0;
  FIELD(play_count, int32_t) = 0;
  FIELD(boss_buffs, List<Ptr<BossBuff>>);
  FIELD(battle_arr, List<Ptr<BattleArr>>);  // the buffs, artifacts and anomalies that work from the start
  FIELD(anomaly, int32_t) = 0;              // an AnomalyType
  FIELD(gadgets_load, Ptr<GadgetsLoad>) = make<GadgetsLoad>();

  bool IsPVP = false;  // the opponent is another player's fighter

  // The numbers that BattleReport collects and sends.
  Ptr<LevelStartStatData> LevelStartStat;
  Ptr<LevelFinishStatData> LevelFinishStat;
  Ptr<StageStartStatData> StageStartStat;
  Ptr<StageFinishStatData> StageFinishStat;
  Ptr<ResultBattleStatData> ResultBattleStat;

  // Prepare the answer for use. Each request calls one of them once. InitAs is for answers that don't contain the
  // type of the battle.
  void Init();
  void InitAs(BattleType type);
  // Updates the gadgets' charge from a later answer. If `later` is null, the charge hasn't changed.
  void UpdateCharge(const Ptr<GadgetsLoad>& later);

  ::AnomalyType AnomalyType() const { return static_cast<::AnomalyType>(anomaly); }
  bool HasPlayerBuff(PlayerBuffType type) const;
  int GetCountBossBuff(BossBuffType type) const;
  int GetValueBossBuff(BossBuffType type) const;
  int GetBattleProgress() const;  // in per cent
  void StartBattleTime();
  int GetBattleTime() const;      // seconds since StartBattleTime

 private:
  void InitStats();

  double _startBattleTime = 0;
};

// Returns false if the request has failed, or if the server's answer contains no battle, for example because the
// event is over.
inline bool HasBattle(const Ptr<BattlePack>& answer) { return answer && answer->battle_data && !answer->no_event; }

// Starts a battle against bots. BattlePost tells where.
class BattleSendServerData : public Mutation<BattleSendServerData, BattlePack, BattlePost> {
 public:
  Text Url() const override { return "/battle/play/"; }
  void PostReceive(BattlePack& answer) override { answer.Init(); }
};

// Starts a battle in the arena. `id` is the rival's player id.
struct BattlePVPPost {
  RECORD(BattlePVPPost);
  BattlePVPPost() = default;
  explicit BattlePVPPost(Text rival) : id(std::move(rival)) {}
  FIELD(id, Text);
};

class BattlePVPSendServerData : public Mutation<BattlePVPSendServerData, BattlePack, BattlePVPPost> {
 public:
  Text Url() const override { return "/battle/pvp_play"; }
  void PostReceive(BattlePack& answer) override { answer.InitAs(BattleType::pvp); }
};

class BattleDuelsPlayServerData : public Mutation<BattleDuelsPlayServerData, BattlePack> {
 public:
  Text Url() const override { return "/battle/duel_play"; }
  void PostReceive(BattlePack& answer) override { answer.InitAs(BattleType::duel); }
};

class BattleHuntPlayServerData : public Mutation<BattleHuntPlayServerData, BattlePack> {
 public:
  Text Url() const override { return "/battle/hunt_play"; }
  void PostReceive(BattlePack& answer) override { answer.InitAs(BattleType::hunt); }
};
