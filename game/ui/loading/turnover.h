// Keeps the player's state up to date as time passes. When something expires while the game is open, such as
// the day, an event or premium, this class requests the state from the server again. The player can continue
// to play meanwhile.
//
//   Turnover::Instance().WatchInMenus(main);        // after each answer of "/main"
//   Turnover::Instance().WatchInBattle(main);       // when a battle begins
//
// A countdown on the screen (TimerItem) calls RequestState() when its time is over, unless it has an action of
// its own. So most countdowns need no further code.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class Turnover : public SingletonComponent<Turnover> {
 public:
  COMPONENT(Turnover, Component);

  // Requests the player's state from the server whenever something in it expires.
  void WatchInMenus(const Ptr<MainPack>& main);
  // Refreshes the open popups whenever something in the player's state expires, so that they show that it is over.
  // Doesn't request the state, because a battle is running.
  void WatchInBattle(const Ptr<MainPack>& main);
  // Requests the player's state after a short delay. Call it when something on the screen has expired, because
  // only the server knows what comes next.
  void RequestState();

 private:
  Task<> WatchEnds(Ptr<MainPack> main, std::function<void()> ended);
  Task<> RenewRegularly();
  void UpdateDelay();
  Task<> Renew();

  Routine _renewal;

  // Each request waits for a moment before it is sent. This delay grows if the requests follow each other quickly,
  // so that the server doesn't get too many.
  double _delay = 0;            // of the last request, in seconds
  double _delayGrowsUntil = 0;  // a request until this time doubles the delay; by gameClock.real
};
