// Updates the energy on the screen while the menus are open. Each time a point has regenerated, it runs
// MainPack::ChangeResourceAction, until the energy has reached its limit.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class EnergyUpdateTime : public SingletonComponent<EnergyUpdateTime> {
 public:
  COMPONENT(EnergyUpdateTime, Component);

  // Starts the updates, or starts them again. Does nothing if the game is configured without energy.
  void Init(const Ptr<MainPack>& main);
  void StopTimer() { stopRoutines(); }

 private:
  Task<> Regenerate();

  Ptr<MainPack> _main;
};
