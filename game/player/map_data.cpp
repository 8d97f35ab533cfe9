#include "game/player/map_data.h"

#include <limits>

#include "engine/core/clock.h"

DESCRIBE(GmDatum);
DESCRIBE(TimeActivity);

void GmDatum::Init() { EngineTime = gameClock.real; }

// Returns the seconds until the mine's storage is full, counted from now. If it is full, the result is 0 or
// negative.
int32_t GmDatum::GetExpTime() const {
  double secondsSinceRecord = gameClock.real - EngineTime;
  bool wasFullInRecord = amount >= capacity;
  if (wasFullInRecord) return WholeSeconds(-secondsSinceRecord);

  constexpr int32_t never = std::numeric_limits<int32_t>::max();
  bool isProducing = am_sec > 0;
  if (!isProducing) return never;

  double secondsToFill = static_cast<double>(capacity - amount) / am_sec;  // counted from the record
  return WholeSeconds(secondsToFill - secondsSinceRecord);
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
