// Keeps the player's state up to date as time passes. When something ends while the game is open, such as the day, an
// event or premium, this class asks for a new state. The player can go on playing meanwhile.
//
// A TimerItem without an action of its own calls Ended() when its time is over. So countdowns need no further code.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class Turnover : public SingletonComponent<Turnover> {
 public:
  COMPONENT(Turnover, Component);

  // Watches a new state. Call it after each "/main" while the menus are open.
  void Init(const Ptr<MainPack>& main);
  // Call it when a battle begins. During a battle the state isn't fetched again. Instead, the open popups are
  // refreshed when something ends, so that they show that it is over.
  void Leave(const Ptr<MainPack>& main);
  // Asks for a new state, because something on the screen has ended and only the server knows what follows.
  void Ended();

 private:
  Task<> WatchEnds(Ptr<MainPack> main, std::function<void()> ended);
  Task<> RenewRegularly();
  Task<> Renew();

  Routine _renewal;
  double _delay = 0;            // seconds before the last renewal
  double _delayGrowsUntil = 0;  // by gameClock.real
};
