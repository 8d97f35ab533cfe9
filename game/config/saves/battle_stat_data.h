// The analytics events about battles. Analytics calls a whole battle a "level", and the fight against one of its
// opponents a "stage". BattleReport fills these records and sends them in this order:
//
//   LevelStartStatData, then StageStartStatData and StageFinishStatData for each opponent,
//   then LevelFinishStatData and ResultBattleStatData.
//
// The other records are created from the LevelStartStatData of the battle. SetLevelType then sets the fields that
// describe the battle, such as `level_type`.
//
// While the battle runs, LevelFinishStatData and StageFinishStatData are also saved on the device, in
// SaveSettingData. If the player closes the game during the battle, StatFirebase sends them at the next start.
#pragma once
#include "game/core/analytics/stat_data.h"

// Counts how often each key was added. The entries are in the order in which their keys were added for the first
// time.
template <class Key, class Count = int32_t>
class Counts {
 public:
  void add(Key key, Count count = 1) {
    for (auto& entry : _entries) {
      if (entry.first != key) continue;
      entry.second += count;
      return;
    }
    _entries.emplace_back(key, count);
  }
  void clear() { _entries.clear(); }
  const List<std::pair<Key, Count>>& entries() const { return _entries; }

 private:
  List<std::pair<Key, Count>> _entries;
};

struct LevelStartStatData : StatData {
  STAT_DATA(LevelStartStatData);
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);                // the location and the number: "harbour_12"
  FIELD(level_type, Text);                // a BattleType name
  FIELD(screen_id, Text);                 // the screen where the player started the battle
  FIELD(value_spend, Text);               // the price: "soft:100", or "free"
  FIELD(start_booster, Text);             // what the player bought for it: "20_more_hp,20_more_damage"

  LevelStartStatData() = default;
  explicit LevelStartStatData(const Text& location) : level_name(location), _level_name(location) {}
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddSpend(ResourceType type, int32_t cost);

  Text _level_name;                       // only the location: "harbour"
};

struct StageStartStatData : StatData {
  STAT_DATA(StageStartStatData);
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(stage_number, int32_t) = 0;       // the opponent's number, from 1
  FIELD(stage_preset, Text);              // the figures on the board at the start, as text
  FIELD(stage_type, Text);                // the opponent: "player", "boss" or "normal"
  FIELD(hp, int64_t) = 0;                 // the player's health
  FIELD(enemy_hp, int64_t) = 0;

  StageStartStatData() = default;
  explicit StageStartStatData(const LevelStartStatData& level);
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth);

  Text _level_name;                       // only the location
};

// The base of LevelFinishStatData and StageFinishStatData. It counts what the player does during the battle, for
// example the boosters that are used.
struct FinishStatData : StatData {
  STAT_DATA(FinishStatData);

  void AddUseBooster(BoosterType type);
  void AddLine(int32_t length);           // a chain of this many figures
  void AddSkill(FigureType figure);       // a use of the gadget of this element
  void AddBonus(FigureType figure);       // a bonus figure (X3, X5 or X9) in a chain
  void SpendRuby(uint64_t ruby);

 protected:
  // Runs after each change. Derived records save themselves here, so that they aren't lost if the player closes
  // the game.
  virtual void Changed() {}
  // Writes the counters as texts into the fields of `record`, for example "rage:2/hammer:1" into
  // `booster_use_details`.
  template <class Record>
  void WriteCounts(Record& record) const;
  void ClearCounts();

  Counts<BoosterType> _boosters;
  Counts<int32_t> _line;                  // chains by their length
  Counts<FigureType> _skills;
  Counts<FigureType> _bonuses;
  uint64_t _ruby = 0;                     // rubies spent
};

struct LevelFinishStatData : FinishStatData, std::enable_shared_from_this<LevelFinishStatData> {
  RECORD(LevelFinishStatData, FinishStatData);
  const Type& dynamicType() const override { return type(); }
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(result, Text);                    // a BattleResult name; "game_closed" until the battle ends
  FIELD(time, int32_t) = 0;               // the battle's length in seconds
  FIELD(booster_use_count, int32_t) = 0;
  FIELD(booster_use_details, Text);       // uses by booster: "rage:2/hammer:1"
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(skill_use, Text);                 // uses by gadget: "fire:1/electro:1"
  FIELD(merge, Text);                     // chains by their length: "3:2/5:1"
  FIELD(multiply, Text);                  // bonus figures: "X3:2/X5:1"
  FIELD(reward, Text);                    // "soft:500/star:1"
  FIELD(revive, int32_t) = 0;             // how often the player went on after a defeat
  FIELD(spend, Text);                     // rubies and coins: "hard:7/soft:0"
  FIELD(enemy_hp, int64_t) = 0;           // the last opponent's health at the end

  LevelFinishStatData() = default;
  explicit LevelFinishStatData(const LevelStartStatData& level);
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddRevive();
  void AddAwards(const List<Ptr<AwardItem>>& awards);
  void AddResource(ResourceType type, uint64_t count);
  void SetFinishData(BattleResult battleResult, int32_t seconds, int64_t enemyHealth);

 protected:
  void Changed() override;

 private:
  void Recompute();                       // brings the texts up to date with the counters

  Counts<AwardType, uint64_t> _rewards;
  Text _level_name;                       // only the location
};

// The result of the fight against one opponent. StageStartStatData and LevelFinishStatData explain the fields.
// One object is used for all fights of a battle. For each fight, call SetStartData, SetFinishData and Clear.
struct StageFinishStatData : FinishStatData, std::enable_shared_from_this<StageFinishStatData> {
  RECORD(StageFinishStatData, FinishStatData);
  const Type& dynamicType() const override { return type(); }
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(stage_number, int32_t) = 0;
  FIELD(stage_preset, Text);
  FIELD(stage_type, Text);
  FIELD(hp, int64_t) = 0;
  FIELD(enemy_hp, int64_t) = 0;
  FIELD(result, Text);
  FIELD(time, int32_t) = 0;
  FIELD(booster_use_details, Text);
  FIELD(skill_use, Text);
  FIELD(merge, Text);
  FIELD(multiply, Text);
  FIELD(revive, int32_t) = 0;
  FIELD(spend, Text);

  StageFinishStatData() = default;
  explicit StageFinishStatData(const LevelStartStatData& level);
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddRevive();
  void SetStartData(int32_t fightIndex, bool isBoss);
  // Completes the record at the end of the fight. `fightIndex` is the opponent's index, from 0. If it is
  // negative, the record keeps the index from SetStartData.
  void SetFinishData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth, BattleResult fightResult);
  void Clear();                           // prepares the record for the next fight

 protected:
  void Changed() override;

 private:
  void SetStage(int32_t fightIndex, bool isBoss);

  double _engineTime = 0;                 // when the fight began, in seconds of gameClock.now()
  Text _level_name;                       // only the location
};

// Sent when the player leaves the window with the result of the battle.
struct ResultBattleStatData : StatData {
  STAT_DATA(ResultBattleStatData);
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(result, Text);
  FIELD(reward, Text);
  FIELD(is_rewarded, int32_t) = 0;        // 1 if the player watched an advertisement for a larger reward

  ResultBattleStatData() = default;
  explicit ResultBattleStatData(const LevelStartStatData& level) : _level_name(level._level_name) {}
  void SetLevelType(BattleType type, int32_t levelNumber);
  void AddAwards(const List<Ptr<AwardItem>>& awards);
  void AddResource(ResourceType type, uint64_t count);
  void SetViewAd() { is_rewarded = 1; }
  void SetFinishData(const LevelFinishStatData& level);

 private:
  Counts<AwardType, uint64_t> _rewards;
  Text _level_name;
};
