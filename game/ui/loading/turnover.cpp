#include "game/ui/loading/turnover.h"

#include "game/core/roll_dice.h"
#include "game/core/time_units.h"
#include "game/net/server_hooks.h"
#include "game/player/main_pack.h"
#include "game/player/passing_time.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(Turnover);

namespace {
constexpr double shortestPause = 1;        // by which the server's clock may be behind
constexpr int spreadMs = 5000;             // not all phones ask in the same second after midnight
constexpr double calmSeconds = 60;         // after so long an end is an end like any other
constexpr double longestTrust = 15 * secondsOfMinute;      // what is announced meanwhile only the server knows
}  // namespace

void Turnover::Init(const Ptr<MainPack>& main) {
  stopRoutines();
  start(Follow(main, [this] { Ended(); }));
  start(GrowOld());
}

void Turnover::Leave(const Ptr<MainPack>& main) {
  stopRoutines();
  start(Follow(main, &PopupManager::Refresh));
}

// Other answers may bring an earlier end: once a minute it looks.
Task<> Turnover::Follow(Ptr<MainPack> main, std::function<void()> ended) {
  auto next = [&] { return gameClock.real + TillNextEnd(*main); };
  while (true) {
    for (double end = next(); gameClock.real < end; end = std::min(end, next()))
      co_await realSeconds(std::min<double>(end - gameClock.real, secondsOfMinute));
    if (main->profile->GetExpTime() < 1) BeginDay(*main);
    ended();
  }
}

Task<> Turnover::GrowOld() {
  co_await realSeconds(longestTrust);
  Ended();
}

void Turnover::Ended() {
  if (!_renewal.isRunning()) _renewal = start(Renew());
}

// When the fresh state has ended as well, and the next, it is asked for less and less often.
Task<> Turnover::Renew() {
  _pause = gameClock.real > _calmFrom ? shortestPause : _pause * 2;
  _calmFrom = gameClock.real + _pause + calmSeconds;
  co_await realSeconds(_pause + RollDice(spreadMs) / 1000.0);
  ServerHooks::StateIsOld();
}
