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
constexpr int32_t freeChoiceDay = 7;

// The entry of a stone in one of the three records, or null for what is no stone.
template <class Stones>
auto* Entry(Stones& stones, TowerType type) {
  decltype(&stones.t1) entries[] = {nullptr, &stones.t1, &stones.t2, &stones.t3, &stones.t4, &stones.t5, &stones.t6};
  auto index = static_cast<size_t>(type);
  return index < std::size(entries) ? entries[index] : nullptr;
}
}  // namespace

int32_t TowerLevels::GetLevel(TowerType type) const {
  const auto* level = Entry(*this, type);
  return level ? *level : 1;
}

Ptr<StoneProgress> TowerAmps::GetProgress(TowerType type) const {
  const auto* progress = Entry(*this, type);
  return progress ? *progress : nullptr;
}

float TowerAmpVals::GetDamagePercent(TowerType type) const {
  const auto* value = Entry(*this, type);
  return value ? *value / 100 : 1;
}
void TowerAmpVals::SetDamagePercent(TowerType type, float value) {
  if (auto* place = Entry(*this, type)) *place = value;
}

void TowerData::Init() {
  _initTimeTower = InitTimePath = gameClock.real;
  PathCollectedAdept = StringExtensions::ToInts(path_collected_adept, ',');
  PathCollectedMaster = StringExtensions::ToInts(path_collected_master, ',');
}

TowerType TowerData::TowerType() const {
  if (tower_weekday == freeChoiceDay) return static_cast<::TowerType>(tower_sunday);
  auto today = FindFirst(GlobalSettingData::Instance()->tower_amps_list,
                         [this](const TowerAmpsInfo& tower) { return tower.DayType() == tower_weekday; });
  return today ? today->TowerType() : ::TowerType::none;
}

void TowerData::SetTowerType(::TowerType type) {
  if (tower_weekday == freeChoiceDay) {
    tower_sunday = static_cast<int32_t>(type);
    return;
  }
  auto known = FindFirst(GlobalSettingData::Instance()->tower_amps_list,
                         [type](const TowerAmpsInfo& tower) { return tower.TowerType() == type; });
  if (known) tower_weekday = known->DayType();
}

void TowerData::SetPercentDamage(float value) { tower_amp_vals.SetDamagePercent(TowerType(), value); }

void TowerData::SetProgress(int32_t level, int32_t progress) {
  auto stone = GetStoneProgress(TowerType());
  if (!stone) return;
  TakeIfSent(stone->lvl, level);
  TakeIfSent(stone->progress, progress);
}

bool TowerData::HasPathCollected(int32_t master, int32_t level) const {
  if (master == 0) return PathCollectedAdept.has(level);
  return master == 1 && PathCollectedMaster.has(level);
}

bool TowerData::HasFreeCollect(int32_t master) const {
  const auto& collected = master == 1 ? PathCollectedMaster : PathCollectedAdept;
  // More levels than entries: one of them must be missing, however large the number is.
  if (path_level > 0 && static_cast<size_t>(path_level) > collected.size()) return true;
  for (int32_t level = 1; level <= path_level; ++level)
    if (!HasPathCollected(master, level)) return true;
  return false;
}
