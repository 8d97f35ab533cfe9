// The lighthouse's place in the bay.
#pragma once
#include "engine/scene/component.h"

struct MainPack;

// LATER: the lighthouse itself, with the lens of the day, and its door at the page's edge.
class MapTowerLoader : public Component {
 public:
  COMPONENT(MapTowerLoader, Component);

  Task<> Init(Ptr<MainPack> /*main*/, Cancellation /*cancellation*/, std::function<void()> /*click*/) { co_return; }
  Ref<SceneObject> MapObject() const { return &object(); }
};
