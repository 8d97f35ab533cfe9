#include "game/map/activities/map_next_activity.h"

#include "game/core/time_units.h"
#include "game/player/main_pack.h"
#include "game/shell/main_controller.h"

DESCRIBE_COMPONENT(MapNextActivity);

namespace {
constexpr int longestWait = secondsOfDay;
constexpr int grace = 3;                   // seconds by which the server's clock may be behind
constexpr int retrySeconds = 60;
}  // namespace

void MapNextActivity::Init(const Ptr<MainPack>& main) {
  if (!isAlive()) return;
  stopRoutines();
  int wait = longestWait;
  for (const auto& activity : main->time_activities_new)
    if (int next = activity->GetNextTime(); next > 0) wait = std::min(wait, next);
  start(Wait(wait + grace));
}

// An answer begins a new wait and so ends this one; without one it asks again.
Task<> MapNextActivity::Wait(int seconds) {
  co_await realSeconds(seconds);
  while (true) {
    run(MainController::Instance().UpdateMapData());
    co_await realSeconds(retrySeconds);
  }
}
