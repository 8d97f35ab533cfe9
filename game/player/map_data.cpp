#include "game/player/map_data.h"

#include <limits>

#include "engine/core/clock.h"

DESCRIBE(GmDatum);
DESCRIBE(TimeActivity);

void GmDatum::Init() { EngineTime = gameClock.real; }

int32_t GmDatum::GetExpTime() const {
  auto elapsed = gameClock.real - EngineTime;
  if (amount >= capacity) return WholeSeconds(-elapsed);
  if (am_sec <= 0) return std::numeric_limits<int32_t>::max();       // produces nothing: never full
  return WholeSeconds(static_cast<double>(capacity - amount) / am_sec - elapsed);
}

Decimal GmDatum::GetAmount() const {
  return Decimal(amount) + Decimal(am_sec) * Decimal(static_cast<float>(gameClock.real - EngineTime));
}

void TimeActivity::Init() { EngineTime = gameClock.real; }

void InitMapRecords(const List<Ptr<GmDatum>>& mines, List<Ptr<TimeActivity>>& activities) {
  for (const auto& mine : mines) mine->Init();
  for (const auto& activity : activities) activity->Init();
  std::erase_if(activities, [](const auto& activity) { return activity->MapIconType() == MapIconType::none; });
}
