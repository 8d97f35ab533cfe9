#include "game/player/map_data.h"

#include <limits>

#include "engine/core/clock.h"

DESCRIBE(GmDatum);
DESCRIBE(TimeActivity);

void GmDatum::Init() { EngineTime = gameClock.real; }

// Returns the seconds until the mine's storage is full. If it is full already, the result is negative.
int32_t GmDatum::GetExpTime() const {
  double secondsSinceAnswer = gameClock.real - EngineTime;
  if (amount >= capacity) return WholeSeconds(-secondsSinceAnswer);

  bool isProducing = am_sec > 0;
  if (!isProducing) return std::numeric_limits<int32_t>::max();  // it is never full

  double secondsToFill = static_cast<double>(capacity - amount) / am_sec;
  return WholeSeconds(secondsToFill - secondsSinceAnswer);
}

Decimal GmDatum::GetAmount() const {
  auto secondsSinceAnswer = static_cast<float>(gameClock.real - EngineTime);
  return Decimal(amount) + Decimal(am_sec) * Decimal(secondsSinceAnswer);
}

void TimeActivity::Init() { EngineTime = gameClock.real; }

void InitMapRecords(const List<Ptr<GmDatum>>& mines, List<Ptr<TimeActivity>>& activities) {
  for (const auto& mine : mines) mine->Init();
  for (const auto& activity : activities) activity->Init();
  std::erase_if(activities, [](const auto& activity) { return activity->MapIconType() == MapIconType::none; });
}
