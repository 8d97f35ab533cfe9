// Time turns over while the game is open: the day, a season, an event or the premium days end, and what the client
// knows is yesterday's. The state is asked for again then, once, whoever shows what has ended, and the player goes on
// meanwhile.
//
// A countdown needs nothing for that: one without an action of its own ends here (game/ui/widgets/timer_item.h).
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class Turnover : public SingletonComponent<Turnover> {
 public:
  COMPONENT(Turnover, Component);

  // The state is fresh: from now on its next end is waited for.
  void Init(const Ptr<MainPack>& main);
  // The menus are left for a battle, in which nobody is asked: its popups show what is known to be over.
  void Leave(const Ptr<MainPack>& main);
  // Something that is shown has ended, and only the server knows what follows.
  void Ended();

 private:
  Task<> Follow(Ptr<MainPack> main, std::function<void()> ended);
  Task<> Renew();
  Task<> GrowOld();

  Routine _renewal;
  double _pause = 0, _calmFrom = 0;
};
