#include "game/map/activities/map_next_activity.h"

#include "game/core/time_units.h"
#include "game/player/main_pack.h"
#include "game/shell/main_controller.h"

DESCRIBE_COMPONENT(MapNextActivity);

namespace {
constexpr int maxWaitSeconds = secondsOfDay;
constexpr int serverDelaySeconds = 3;  // the server's clock may be this far behind
constexpr int retrySeconds = 60;

// Returns the seconds until the next activity begins, but at most `maxWaitSeconds`.
int SecondsToWait(const MainPack& main) {
  int shortest = maxWaitSeconds;
  for (const auto& activity : main.time_activities_new) {
    int seconds = activity->GetNextTime();
    bool hasNext = seconds > 0;
    if (hasNext) shortest = std::min(shortest, seconds);
  }
  return shortest;
}
}  // namespace

// Loads the map's data again when the next activity begins, but after a day at the latest.
void MapNextActivity::Init(const Ptr<MainPack>& main) {
  if (!isAlive()) return;

  stopRoutines();  // an earlier call may still be waiting
  start(ReloadMapAfter(SecondsToWait(*main) + serverDelaySeconds));
}

// Waits, and then requests the map's data until the server answers. The answer leads to a new call of Init(),
// which stops this routine.
Task<> MapNextActivity::ReloadMapAfter(int seconds) {
  co_await realSeconds(seconds);
  while (true) {
    run(MainController::Instance().UpdateMapData());
    co_await realSeconds(retrySeconds);
  }
}
