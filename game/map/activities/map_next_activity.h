// While menus are open it waits for the next change among the timed activities of the map, and has the map refreshed then.
#pragma once
#include "game/core/singleton_component.h"

struct MainPack;

class MapNextActivity : public SingletonComponent<MapNextActivity> {
 public:
  COMPONENT(MapNextActivity, Component);

  void Init(const Ptr<MainPack>& /*main*/) {}
};
