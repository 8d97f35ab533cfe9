// Keeps the energy on the screen up to date while the menus are open. Runs MainPack::ChangeResourceAction
// whenever the player has regained a point of energy. Stops when the energy has reached its limit.
//
//   EnergyUpdateTime::Instance().Init(main);      // also after the player has bought energy
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class EnergyUpdateTime : public SingletonComponent<EnergyUpdateTime> {
 public:
  COMPONENT(EnergyUpdateTime, Component);

  // Starts a timer that updates the shown energy each time the player regains a point. If the timer is running
  // already, restarts it from the current energy. Does nothing if the game is configured without energy.
  void Init(const Ptr<MainPack>& main);
  void StopTimer() { stopRoutines(); }

 private:
  Task<> Regenerate();

  Ptr<MainPack> _main;
};
