// What analytics learns of a battle: its start and end, and the same for each single fight in it. These records live as
// long as the battle. The two that tell of the end are kept in the local settings while the battle runs, so that one
// that is cut short gets reported at the next start.
#pragma once
#include "game/core/analytics/stat_data.h"

// How often something happened, by kind, in the order in which the kinds came first.
template <class Key, class Count = int32_t>
class Counts {
 public:
  void add(Key key, Count count = 1) {
    for (auto& entry : _entries)
      if (entry.first == key) return void(entry.second += count);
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
  FIELD(level_name, Text);  // "loc5_12"
  FIELD(level_type, Text);  // a BattleType name
  FIELD(screen_id, Text);  // where the battle was started
  FIELD(value_spend, Text);  // what it cost, or "free"
  FIELD(start_booster, Text);

  LevelStartStatData() = default;
  explicit LevelStartStatData(const Text& location) : level_name(location), _level_name(location) {}
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddSpend(ResourceType type, int32_t cost);

  Text _level_name;  // the location alone
};

struct StageStartStatData : StatData {
  STAT_DATA(StageStartStatData);
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(stage_number, int32_t) = 0;  // counted from 1
  FIELD(stage_preset, Text);  // the battle's map
  FIELD(stage_type, Text);  // "player", "boss" or "normal"
  FIELD(hp, int64_t) = 0;
  FIELD(enemy_hp, int64_t) = 0;

  StageStartStatData() = default;
  explicit StageStartStatData(const LevelStartStatData& level);
  void SetLevelType(BattleType type, const Text& screenId, const Text& startBooster, int32_t levelNumber);
  void AddData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth);

  Text _level_name;
};

// What is counted while a battle or a fight runs.
struct FinishStatData : StatData {
  STAT_DATA(FinishStatData);

  void AddUseBooster(BoosterType type);
  void AddLine(int32_t length);
  void AddSkill(FigureType figure);
  void AddBonus(FigureType figure);
  void SpendRuby(uint64_t ruby);

 protected:
  virtual void Changed() {}  // a counter has changed: keeps the record for the next start
  template <class Record>
  void WriteCounts(Record& record) const;  // as the record's texts
  void ClearCounts();

  Counts<BoosterType> _boosters;
  Counts<int32_t> _line;
  Counts<FigureType> _skills, _bonuses;
  uint64_t _ruby = 0;
};

struct LevelFinishStatData : FinishStatData, std::enable_shared_from_this<LevelFinishStatData> {
  RECORD(LevelFinishStatData, FinishStatData);
  const Type& dynamicType() const override { return type(); }
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(result, Text);  // a BattleResult name
  FIELD(time, int32_t) = 0;  // seconds
  FIELD(booster_use_count, int32_t) = 0;
  FIELD(booster_use_details, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(skill_use, Text);
  FIELD(merge, Text);  // chains by their length
  FIELD(multiply, Text);  // bonus figures
  FIELD(reward, Text);
  FIELD(revive, int32_t) = 0;
  FIELD(spend, Text);
  FIELD(enemy_hp, int64_t) = 0;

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
  void Recompute();

  Counts<AwardType, uint64_t> _rewards;
  Text _level_name;
};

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
  void SetStartData(int32_t fightIndex, bool isBoss);  // a negative index changes no number
  void SetFinishData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth, BattleResult fightResult);
  void Clear();  // the next fight begins

 protected:
  void Changed() override;

 private:
  void SetStage(int32_t fightIndex, bool isBoss);

  double _engineTime = 0;
  Text _level_name;
};

// The window that shows the result.
struct ResultBattleStatData : StatData {
  STAT_DATA(ResultBattleStatData);
  FIELD(level_number, int32_t) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(result, Text);
  FIELD(reward, Text);
  FIELD(is_rewarded, int32_t) = 0;  // 1: an ad was watched for more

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
