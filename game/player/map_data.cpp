#include "game/player/map_data.h"

#include <limits>

#include "engine/core/clock.h"

DESCRIBE(GmDatum);
DESCRIBE(TimeActivity);

void GmDatum::Init() { EngineTime = gameClock.real; }

// Returns the seconds until the mine's storage is full, counted from now. If it is full, the result is 0 or
// negative.
int32_t GmDatum::GetExpTime() const {
  bool wasFull = amount >= capacity;      // when the server sent the record
  bool isProducing = am_sec > 0;
  if (!wasFull && !isProducing) return std::numeric_limits<int32_t>::max();  // it is never full

  // Both numbers are counted from the time when the server sent the record.
  double secondsToFill = wasFull ? 0 : static_cast<double>(capacity - amount) / am_sec;
  double secondsSinceRecord = gameClock.real - EngineTime;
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
