// The tower's place in the map: dark and locked until the player may enter, then downloaded and lit by the amp of the
// day, with a door of its own at the page's edge.
#pragma once
#include "game/map/tower/tower_select.h"

class Button;
class CircleLoading;

class MapTowerLoader : public Component {
 public:
  COMPONENT(MapTowerLoader, Component);

  Task<> Init(Ptr<MainPack> main, Cancellation cancellation, std::function<void()> click);
  Ref<SceneObject> MapObject() const { return &(_mapObject ? _mapObject : _mapObjectLock)->object(); }

 private:
  Task<> Load(Cancellation cancellation);
  void ShowDoor(TowerType amp);

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_loading, Ref<CircleLoading>);
  REQUIRED_FIELD(_mapObjectLock, Ref<TowerMapObject>);
  // The door, which the page has.
  FIELD(_towerButton, Ref<Button>);
  FIELD(_towerButtonSwitch, Ref<SceneObject>);
  FIELD(_iconStoneImage, Ref<Image>);
  FIELD(_colorButtonImage, Ref<Image>);
  FIELD(_towerIndicator, Ref<IndicatorComponent>);

  Ref<TowerMapObject> _mapObject;
  Ptr<TowerResource> _resource;
  std::function<void()> _clickAction;
};
