#include "game/config/saves/battle_stat_data.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "game/config/saves/save_setting_data.h"
#include "game/core/item_data.h"
#include "game/core/next_after.h"

DESCRIBE(LevelStartStatData);
DESCRIBE(StageStartStatData);
DESCRIBE(FinishStatData);
DESCRIBE(LevelFinishStatData);
DESCRIBE(StageFinishStatData);
DESCRIBE(ResultBattleStatData);

namespace {
// The result of a battle that is still running. Analytics gets this result if the player closes the game
// during the battle.
const Text unfinished = nameOf(BattleResult::game_closed);

template <class Record>
void SetLevel(Record& record, const Text& location, BattleType type, int32_t number) {
  record.level_type = nameOf(type);
  record.level_number = number;
  record.level_name = location + "_" + std::to_string(number);
}

template <class Record>
void SetLevelAndStart(Record& record, const Text& location, BattleType type, int32_t number, const Text& screenId,
                      const Text& startBooster) {
  SetLevel(record, location, type, number);
  record.screen_id = screenId;
  record.start_booster = startBooster;
}

Text StageType(const Text& levelType, bool isBoss) {
  if (levelType == nameOf(BattleType::pvp)) return "player";
  return isBoss ? "boss" : "normal";
}

Text KeyOf(int32_t length) { return std::to_string(length); }
Text KeyOf(AwardType award) { return StatData::GetAwardKey(award); }
template <DescribedEnum T>
Text KeyOf(T kind) {
  return nameOf(kind);
}

// Returns the counters as one text: "rage:2/hammer:1".
template <class Entries>
Text Joined(const Entries& entries) {
  StatText text;
  for (const auto& [key, count] : entries) text.add(KeyOf(key), count);
  return text.text;
}

// Returns the counters as one text, sorted by their keys: "3:2/5:1".
template <class Entries>
Text JoinedByKey(Entries entries) {
  std::sort(entries.begin(), entries.end());
  return Joined(entries);
}

void CountAwards(Counts<AwardType, uint64_t>& rewards, const List<Ptr<AwardItem>>& awards) {
  for (const auto& award : awards) rewards.add(award->AwardType, award->Value());
}
}  // namespace

void LevelStartStatData::SetLevelType(BattleType type, const Text& screenId, const Text& startBooster,
                                      int32_t levelNumber) {
  SetLevelAndStart(*this, _level_name, type, levelNumber, screenId, startBooster);
}

void LevelStartStatData::AddSpend(ResourceType type, int32_t cost) {
  bool isFree = type == ResourceType::none || cost == 0;
  value_spend = isFree ? "free" : StatText().add(GetAwardKey(type), cost).text;
}

StageStartStatData::StageStartStatData(const LevelStartStatData& level)
    : level_type(level.level_type), start_booster(level.start_booster), _level_name(level._level_name) {}

void StageStartStatData::SetLevelType(BattleType type, const Text& screenId, const Text& startBooster,
                                      int32_t levelNumber) {
  SetLevelAndStart(*this, _level_name, type, levelNumber, screenId, startBooster);
}

void StageStartStatData::AddData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth) {
  stage_number = NextAfter(fightIndex);
  stage_type = StageType(level_type, isBoss);
  hp = health;
  enemy_hp = enemyHealth;
}

void FinishStatData::AddUseBooster(BoosterType type) {
  _boosters.add(type);
  Changed();
}
void FinishStatData::AddLine(int32_t length) {
  _line.add(length);
  Changed();
}
void FinishStatData::AddSkill(FigureType figure) {
  _skills.add(figure);
  Changed();
}
void FinishStatData::AddBonus(FigureType figure) {
  _bonuses.add(figure);
  Changed();
}
void FinishStatData::SpendRuby(uint64_t ruby) {
  _ruby += ruby;
  Changed();
}

// Writes the counts of boosters, chains, gadgets, bonus figures and rubies into the fields that analytics gets.
template <class Record>
void FinishStatData::WriteCounts(Record& record) const {
  record.spend = "hard:" + std::to_string(_ruby) + "/soft:0";
  record.booster_use_details = Joined(_boosters.entries());
  record.merge = JoinedByKey(_line.entries());
  record.skill_use = JoinedByKey(_skills.entries());
  record.multiply = JoinedByKey(_bonuses.entries());
}

void FinishStatData::ClearCounts() {
  _boosters.clear();
  _line.clear();
  _skills.clear();
  _bonuses.clear();
  _ruby = 0;
}

LevelFinishStatData::LevelFinishStatData(const LevelStartStatData& level)
    : result(unfinished), start_booster(level.start_booster), _level_name(level._level_name) {}

void LevelFinishStatData::SetLevelType(BattleType type, const Text& screenId, const Text& startBooster,
                                       int32_t levelNumber) {
  SetLevelAndStart(*this, _level_name, type, levelNumber, screenId, startBooster);
  Changed();
}

void LevelFinishStatData::AddRevive() {
  ++revive;
  Changed();
}

void LevelFinishStatData::AddAwards(const List<Ptr<AwardItem>>& awards) { CountAwards(_rewards, awards); }
void LevelFinishStatData::AddResource(ResourceType type, uint64_t count) {
  _rewards.add(Enums::ResourceToAward(type), count);
}

void LevelFinishStatData::SetFinishData(BattleResult battleResult, int32_t seconds, int64_t enemyHealth) {
  result = nameOf(battleResult);
  time = seconds;
  enemy_hp = enemyHealth;
  Recompute();

  // The caller sends the record now, so the next start of the game mustn't send the saved copy.
  SaveSettingData::Instance()->SaveFinishLevelStats(nullptr);
}

void LevelFinishStatData::Changed() {
  Recompute();
  SaveSettingData::Instance()->SaveFinishLevelStats(shared_from_this());
}

// Updates all fields that are computed from counts.
void LevelFinishStatData::Recompute() {
  WriteCounts(*this);

  booster_use_count = 0;
  for (const auto& [type, count] : _boosters.entries()) booster_use_count += count;

  reward = Joined(_rewards.entries());
}

StageFinishStatData::StageFinishStatData(const LevelStartStatData& level)
    : start_booster(level.start_booster),
      result(unfinished),
      _engineTime(gameClock.now()),
      _level_name(level._level_name) {}

void StageFinishStatData::SetLevelType(BattleType type, const Text& screenId, const Text& startBooster,
                                       int32_t levelNumber) {
  SetLevelAndStart(*this, _level_name, type, levelNumber, screenId, startBooster);
  Changed();
}

void StageFinishStatData::AddRevive() {
  ++revive;
  Changed();
}

void StageFinishStatData::SetStage(int32_t fightIndex, bool isBoss) {
  if (fightIndex >= 0) stage_number = NextAfter(fightIndex);
  stage_type = StageType(level_type, isBoss);
}

void StageFinishStatData::SetStartData(int32_t fightIndex, bool isBoss) {
  SetStage(fightIndex, isBoss);
  WriteCounts(*this);
  Changed();
}

void StageFinishStatData::SetFinishData(int32_t fightIndex, bool isBoss, int64_t health, int64_t enemyHealth,
                                        BattleResult fightResult) {
  SetStage(fightIndex, isBoss);
  hp = health;
  enemy_hp = enemyHealth;
  result = nameOf(fightResult);
  time = static_cast<int32_t>(gameClock.now() - _engineTime);
  WriteCounts(*this);

  // The caller sends the record now, so the next start of the game mustn't send the saved copy.
  SaveSettingData::Instance()->SaveFinishStageStats(nullptr);
}

void StageFinishStatData::Clear() {
  ClearCounts();
  revive = 0;
  result = unfinished;  // until the next fight has ended
  time = 0;
  hp = 0;
  enemy_hp = 0;
  _engineTime = gameClock.now();  // the start of the next fight
  SaveSettingData::Instance()->SaveFinishStageStats(nullptr);
}

// Saves the record, so that the next start of the game can send it if the player closes the game during the fight.
// Such a record lacks the texts about boosters, gadgets and chains, because they are written at the end of the
// fight.
void StageFinishStatData::Changed() { SaveSettingData::Instance()->SaveFinishStageStats(shared_from_this()); }

void ResultBattleStatData::SetLevelType(BattleType type, int32_t levelNumber) {
  SetLevel(*this, _level_name, type, levelNumber);
}
void ResultBattleStatData::AddAwards(const List<Ptr<AwardItem>>& awards) { CountAwards(_rewards, awards); }
void ResultBattleStatData::AddResource(ResourceType type, uint64_t count) {
  _rewards.add(Enums::ResourceToAward(type), count);
}

void ResultBattleStatData::SetFinishData(const LevelFinishStatData& level) {
  screen_id = level.screen_id;
  result = level.result;
  reward = Joined(_rewards.entries());
}
