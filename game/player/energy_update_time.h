// Lets energy regenerate in front of the player's eyes.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

// While menus are open it tells the main state of every point as it regenerates, until energy is full.
class EnergyUpdateTime : public SingletonComponent<EnergyUpdateTime> {
 public:
  COMPONENT(EnergyUpdateTime, Component);

  void Init(const Ptr<MainPack>& main);
  void StopTimer() { stopRoutines(); }

 private:
  Task<> Regenerate();

  Ptr<MainPack> _main;
};
