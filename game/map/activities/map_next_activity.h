// While menus are open it waits until the next activity is due in the map, and has the map fetched then.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class MapNextActivity : public SingletonComponent<MapNextActivity> {
 public:
  COMPONENT(MapNextActivity, Component);

  // In place of the wait that is running.
  void Init(const Ptr<MainPack>& main);

 private:
  static Task<> Wait(int seconds);
};
