// Keeps the player's state up to date as time passes. When something expires while the game is open, such as the day,
// an event or premium, this class requests the state from the server again. The player can continue to play
// meanwhile.
//
// A countdown on the screen (TimerItem) calls Ended() when its time is over, unless it has an action of its own. So
// most countdowns need no further code.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class Turnover : public SingletonComponent<Turnover> {
 public:
  COMPONENT(Turnover, Component);

  // Starts to watch the player's state. Call it after each answer of "/main" while the menus are open.
  void Init(const Ptr<MainPack>& main);
  // Call it when a battle begins. During a battle, the player's state isn't requested from the server. If something
  // expires, this class only refreshes the open popups, so that they show that it is over.
  void Leave(const Ptr<MainPack>& main);
  // Requests the player's state from the server. Call it when something on the screen has expired, because only the
  // server knows what comes next.
  void Ended();

 private:
  Task<> WatchEnds(Ptr<MainPack> main, std::function<void()> ended);
  Task<> RenewRegularly();
  Task<> Renew();

  Routine _renewal;
  double _delay = 0;            // seconds before the last renewal
  double _delayGrowsUntil = 0;  // by gameClock.real
};
