#include "game/player/tower_data.h"

#include "engine/core/clock.h"
#include "game/config/files/global_setting_data.h"
#include "game/core/find.h"
#include "game/core/if_sent.h"
#include "game/core/string_extensions.h"

DESCRIBE(TowerLevels);
DESCRIBE(StoneProgress);
DESCRIBE(TowerAmps);
DESCRIBE(TowerAmpVals);
DESCRIBE(TowerData);
DESCRIBE(TowerPerkData);

namespace {
constexpr int32_t sunday = 7;

// Returns a pointer to the field of an amplifier, or null if there is no amplifier of this type. `Record` is
// TowerLevels, TowerAmps or TowerAmpVals.
template <class Record>
auto* FieldOf(Record& record, TowerType type) {
  switch (type) {
    case TowerType::red_stone: return &record.t1;
    case TowerType::ice_stone: return &record.t2;
    case TowerType::poison_stone: return &record.t3;
    case TowerType::electro_stone: return &record.t4;
    case TowerType::beast_stone: return &record.t5;
    case TowerType::onix_stone: return &record.t6;
    default: return static_cast<decltype(&record.t1)>(nullptr);
  }
}
}  // namespace

int32_t TowerLevels::GetLevel(TowerType type) const {
  const auto* level = FieldOf(*this, type);
  return level ? *level : 1;
}

Ptr<StoneProgress> TowerAmps::GetProgress(TowerType type) const {
  const auto* progress = FieldOf(*this, type);
  return progress ? *progress : nullptr;
}

float TowerAmpVals::GetDamagePercent(TowerType type) const {
  const auto* value = FieldOf(*this, type);
  return value ? *value / 100 : 1;
}

void TowerAmpVals::SetDamagePercent(TowerType type, float value) {
  auto* field = FieldOf(*this, type);
  if (field) *field = value;
}

void TowerData::Init() {
  _initTimeTower = gameClock.real;
  InitTimePath = gameClock.real;
  PathCollectedAdept = StringExtensions::ToInts(path_collected_adept, ',');
  PathCollectedMaster = StringExtensions::ToInts(path_collected_master, ',');
}

// Returns today's amplifier. On Sundays, the player has chosen it.
TowerType TowerData::TowerType() const {
  if (tower_weekday == sunday) return static_cast<::TowerType>(tower_sunday);

  auto today = FindFirst(GlobalSettingData::Instance()->tower_amps_list,
                         [this](const TowerAmpsInfo& tower) { return tower.DayType() == tower_weekday; });
  return today ? today->TowerType() : ::TowerType::none;
}

// Makes TowerType() return this amplifier. This also works if a new day has begun since the server has sent
// `tower_weekday`.
void TowerData::SetAmplifierOfDay(::TowerType amplifier) {
  bool isChosenByPlayer = tower_weekday == sunday;
  if (isChosenByPlayer) {
    tower_sunday = static_cast<int32_t>(amplifier);
    return;
  }

  // From Monday to Saturday, each day has its own amplifier. So store the day to which this amplifier belongs.
  auto info = FindFirst(GlobalSettingData::Instance()->tower_amps_list,
                        [amplifier](const TowerAmpsInfo& tower) { return tower.TowerType() == amplifier; });
  if (info) tower_weekday = info->DayType();
}

void TowerData::SetPercentDamage(float value) { tower_amp_vals.SetDamagePercent(TowerType(), value); }

void TowerData::SetProgress(int32_t level, int32_t progress) {
  auto stone = GetStoneProgress(TowerType());
  if (!stone) return;

  TakeIfSent(stone->lvl, level);
  TakeIfSent(stone->progress, progress);
}

bool TowerData::HasPathCollected(int32_t row, int32_t level) const {
  if (row == adeptRow) return PathCollectedAdept.has(level);
  return row == masterRow && PathCollectedMaster.has(level);
}

// Returns whether a row of the tower path has a reward that the player can collect now. In the name, "free" means
// "not collected yet", and has nothing to do with the price.
bool TowerData::HasFreeCollect(int32_t row) const {
  for (int32_t level = 1; level <= path_level; ++level)
    if (!HasPathCollected(row, level)) return true;
  return false;
}
