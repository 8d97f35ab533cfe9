// The start of a battle: what the server is asked, and all that it decides beforehand.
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
  FIELD(type_, Text);                      // a BattleType name; empty: the campaign
  FIELD(glo_id, int32_t) = -1;             // the place on the global map
  FIELD(moo_key, Text);                    // the place on an event's map
};

// The battle itself. Lists in a text are joined by commas; colours are FigureType names.
struct BattleData {
  RECORD(BattleData);
  FIELD(boss_id, int32_t) = -1;            // with `boss_key`: one boss in place of the bots
  FIELD(boss_key, Text);
  FIELD(type_, Text);
  FIELD(glo_id, int32_t) = 0;
  FIELD(glo_type, Text);                   // a MapIconType name
  FIELD(level, int32_t) = 0;
  FIELD(level_opp, int32_t) = 0;
  FIELD(bots, Text);                       // in the order in which they fight
  FIELD(fight_idx, int32_t) = 0;
  FIELD(health_my, uint64_t) = 0;
  FIELD(health_opp, uint64_t) = 0;
  FIELD(health_my_max, uint64_t) = 0;
  FIELD(health_opp_max, uint64_t) = 0;
  FIELD(map, Text);
  FIELD(map_ext, Text);
  FIELD(boss_double_dam, Text);
  FIELD(boss_resist, Text);
  FIELD(boss_resist2, Text);
  FIELD(boss_resist3, Text);
  FIELD(boss_resist_off, int32_t) = 0;     // which resistance is switched off, from 1
  FIELD(boss_double_dam_off, int32_t) = 0;
  FIELD(resists, Text);                    // one for each bot
  FIELD(revive, int32_t) = 0;
  FIELD(booster_use_count, int32_t) = 0;   // in this turn
  FIELD(booster_use_arr, List<Text>);
  FIELD(location, Text);
  FIELD(cycle, int32_t) = 0;
  FIELD(turn, int32_t) = 0;
  FIELD(gold_coins, uint64_t) = 0;

  Ptr<BattleCharacterData> Player, Enemy;  // an enemy is another player's hero
  List<Ptr<BattleCharacterData>> Bots;
  ::BattleType BattleType = ::BattleType::none;
  Text PopupId;                            // the screen from which it was started
  Text StartBooster;
  int32_t LevelNumber = 0;
  Ptr<BoardData> Board = make<BoardData>();
  ResourceType CostBattleType = ResourceType::none;
  int32_t CostBattle = 0;

  void Init(const BattlePack& pack);
  void InitEnemy(const BattlePack& pack);
  void InitBots();
  Ptr<BattleCharacterData> InitBot(const BattleArr& action);   // the next one; none beyond the last
  Ptr<BattleCharacterData> Opponent() const;                   // the enemy, or the bot whose turn it is

  void SetBattleType(::BattleType type, const Text& popupId, int32_t levelNumber) {
    BattleType = type, PopupId = popupId, LevelNumber = levelNumber;
  }
  void SetStartBooster(const Text& booster) { StartBooster = booster; }
  void SetBattleCost(ResourceType type, int32_t count) { CostBattleType = type, CostBattle = count; }

  MapIconType GlobalMapType() const { return enumOf(glo_type, MapIconType::none); }
  bool IsWorkshop() const { return GlobalMapType() == MapIconType::enemy_workshop; }
  bool IsRevive(int max) const { return revive < max; }
  void SetRevive(int count) { revive = count; }
  void SetIndexFight(int index) { fight_idx = index; }

  List<BoosterType> GetBoosterUseArr() const;
  bool IsUseBooster() const;               // one more may be used in this turn
  bool IsUsePVPBooster() const { return booster_use_count < 1; }
  void AddUseBooster() { ++booster_use_count; }
  void ResetBooster() { booster_use_count = 0; }
  bool IsLockHammer() const { return !Board->HasBlockForHammer(); }

 private:
  Ptr<BattleCharacterData> NewBot(const Text& keyword, int index) const;
  void MakeBoss(BattleCharacterData& bot) const;
};

// One stack of a boss's buff.
struct BossBuff {
  RECORD(BossBuff);
  FIELD(buff_key, Text);
  FIELD(value, int32_t) = 0;

  ::BossBuffType BossBuffType() const { return enumOf(buff_key, ::BossBuffType::none); }
};

// `_opp`: of another player's hero. `_vis`: 1 when it is shown.
struct BattlePack : ReceiveData {
  using BattleData = ::BattleData;
  RECORD(BattlePack, ReceiveData);
  FIELD(no_event, bool) = false;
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
  FIELD(battle_arr, List<Ptr<BattleArr>>);                     // what is in force from the start
  FIELD(anomaly, int32_t) = 0;
  FIELD(gadgets_load, Ptr<GadgetsLoad>) = make<GadgetsLoad>();

  bool IsPVP = false;
  Ptr<LevelStartStatData> LevelStartStat;
  Ptr<LevelFinishStatData> LevelFinishStat;
  Ptr<StageStartStatData> StageStartStat;
  Ptr<StageFinishStatData> StageFinishStat;
  Ptr<ResultBattleStatData> ResultBattleStat;

  void Init();
  void InitAs(BattleType type);            // for the starts whose answer doesn't say which kind it is
  void UpdateCharge(const Ptr<GadgetsLoad>& later);            // from any answer of the battle; none changes nothing

  ::AnomalyType AnomalyType() const { return static_cast<::AnomalyType>(anomaly); }
  bool HasPlayerBuff(PlayerBuffType type) const;
  int GetCountBossBuff(BossBuffType type) const;
  int GetValueBossBuff(BossBuffType type) const;
  int GetBattleProgress() const;           // per cent
  void StartBattleTime();
  int GetBattleTime() const;               // seconds

 private:
  void InitStats();

  double _startBattleTime = 0;
};

// An answer without a battle counts as none, and so does that of an event which is over.
inline bool HasBattle(const Ptr<BattlePack>& answer) { return answer && answer->battle_data && !answer->no_event; }

// A battle of the campaign, of the map, of the tower or of an event.
class BattleSendServerData : public Mutation<BattleSendServerData, BattlePack, BattlePost> {
 public:
  Text Url() const override { return "/battle/play/"; }
  void PostReceive(BattlePack& answer) override { answer.Init(); }
};

// A battle in the arena, against a rival chosen by his id.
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
