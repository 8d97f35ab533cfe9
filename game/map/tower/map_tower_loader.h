// Shows the tower on the global map. While the player's level is too low, this is a locked tower. Otherwise the
// tower is downloaded, and the page also shows a button for it.
#pragma once
#include "game/map/tower/tower_select.h"

class Button;
class CircleLoading;

class MapTowerLoader : public Component {
 public:
  COMPONENT(MapTowerLoader, Component);

  // Shows the locked tower, or downloads the open one and shows it. `click` runs when the player presses the
  // tower. `cancellation` stops only this task, and not the download.
  Task<> Init(Ptr<MainPack> main, Cancellation cancellation, std::function<void()> click);
  Ref<SceneObject> MapObject() const { return &(_mapObject ? _mapObject : _mapObjectLock)->object(); }

 private:
  void ShowLockedTower();
  Task<> Load(Cancellation cancellation);
  void ShowTower(const MainPack& main);
  void ShowButton(TowerType amp);

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_loading, Ref<CircleLoading>);
  REQUIRED_FIELD(_mapObjectLock, Ref<TowerMapObject>);
  FIELD(_openLevelText, Ref<Label>);  // the level that the player needs, on the locked tower
  // The button at the edge of the page, which does the same as a click on the tower.
  FIELD(_towerButton, Ref<Button>);
  FIELD(_towerButtonSwitch, Ref<SceneObject>);
  FIELD(_iconStoneImage, Ref<Image>);
  FIELD(_colorButtonImage, Ref<Image>);
  FIELD(_towerIndicator, Ref<IndicatorComponent>);

  Ref<TowerMapObject> _mapObject;
  Ptr<TowerResource> _resource;
  std::function<void()> _clickAction;
};
