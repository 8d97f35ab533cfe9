// Loads the map's data from the server again when the next timed activity begins. Runs while the menus are open.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class MapNextActivity : public SingletonComponent<MapNextActivity> {
 public:
  COMPONENT(MapNextActivity, Component);

  // Loads the map's data again when the next activity begins. A second call cancels the first.
  void Init(const Ptr<MainPack>& main);

 private:
  static Task<> ReloadMapAfter(int seconds);
};
