#include "game/ui/loading/turnover.h"

#include "game/core/roll_dice.h"
#include "game/core/time_units.h"
#include "game/net/server_hooks.h"
#include "game/player/main_pack.h"
#include "game/player/passing_time.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(Turnover);

namespace {
constexpr double shortestDelay = 1;        // seconds, because the server's clock may be a little behind
constexpr int largestRandomDelayMs = 5000;  // so that not all phones ask in the same second after midnight
constexpr double quietSeconds = 60;        // after this time without a renewal, the delay is short again

// The game requests the player's state at least every 15 minutes, because the server may have changed something that
// has no countdown.
constexpr double longestAge = 15 * secondsOfMinute;

// Waits until something in the player's state expires, for example an event. Checks the state every minute, because
// another request may have added something that expires earlier.
Task<> WaitForNextEnd(Ptr<MainPack> main) {
  double nextEnd = gameClock.real + SecondsToNextEnd(*main);
  while (gameClock.real < nextEnd) {
    double wait = std::min<double>(nextEnd - gameClock.real, secondsOfMinute);
    co_await realSeconds(wait);
    nextEnd = std::min(nextEnd, gameClock.real + SecondsToNextEnd(*main));
  }
}
}  // namespace

void Turnover::WatchInMenus(const Ptr<MainPack>& main) {
  stopRoutines();
  start(WatchEnds(main, [this] { RequestState(); }));
  start(RenewRegularly());
}

void Turnover::WatchInBattle(const Ptr<MainPack>& main) {
  stopRoutines();
  start(WatchEnds(main, &PopupManager::Refresh));
}

// Calls `ended` whenever something in the player's state has expired, for example an event.
Task<> Turnover::WatchEnds(Ptr<MainPack> main, std::function<void()> ended) {
  while (true) {
    co_await WaitForNextEnd(main);

    int secondsLeftToday = main->profile->GetExpTime();
    bool isDayOver = secondsLeftToday < 1;
    if (isDayOver) ResetDailyCounters(*main);
    ended();
  }
}

// Requests the player's state every 15 minutes.
Task<> Turnover::RenewRegularly() {
  while (true) {
    co_await realSeconds(longestAge);
    RequestState();
  }
}

void Turnover::RequestState() {
  if (!_renewal.isRunning()) _renewal = start(Renew());
}

// Doubles the delay before this request if it soon follows another one, so that the server doesn't get too many.
// For example, an event may have ended by the phone's clock, but not yet by the server's. Each answer then still
// contains the event, and the game requests the state again.
void Turnover::UpdateDelay() {
  bool followsAnotherRequest = gameClock.real <= _delayGrowsUntil;
  _delay = followsAnotherRequest ? _delay * 2 : shortestDelay;
  _delayGrowsUntil = gameClock.real + _delay + quietSeconds;
}

// Requests the player's state after a short delay.
Task<> Turnover::Renew() {
  UpdateDelay();
  double randomDelay = RollDice(largestRandomDelayMs) / 1000.0;
  co_await realSeconds(_delay + randomDelay);
  ServerHooks::StateIsOld();
}
