// Shows the tower on the global map. While the player's level is too low, the map shows a locked tower. Otherwise
// the real tower is downloaded, and the map's page also gets a button that opens the tower's window.
#pragma once
#include "game/map/tower/tower_select.h"

class Button;
class CircleLoading;

class MapTowerLoader : public Component {
 public:
  COMPONENT(MapTowerLoader, Component);

  // Shows the locked tower, or downloads the open one and shows it. `click` runs when the player presses
  // the tower. `cancellation` stops only this task, and not the download, because others may wait for the
  // same download.
  Task<> Init(Ptr<MainPack> main, Cancellation cancellation, std::function<void()> click);
  // Returns the tower that the map shows now: the open one or the locked one.
  Ref<SceneObject> MapObject() const { return &(_mapObject ? _mapObject : _mapObjectLock)->object(); }

 private:
  void ShowLockedTower();
  Task<> Load(Cancellation cancellation);
  void ShowTower(const MainPack& main);
  void ShowButton(TowerType amp);

  REQUIRED_FIELD(_container, Ref<SceneObject>);
  REQUIRED_FIELD(_loading, Ref<CircleLoading>);
  REQUIRED_FIELD(_mapObjectLock, Ref<TowerMapObject>);  // the locked tower
  FIELD(_openLevelText, Ref<Label>);                    // the level that opens the tower

  // The button at the edge of the page and the button's parts. It does the same as a click on the tower.
  FIELD(_towerButton, Ref<Button>);
  FIELD(_towerButtonSwitch, Ref<SceneObject>);
  FIELD(_iconStoneImage, Ref<Image>);
  FIELD(_colorButtonImage, Ref<Image>);
  FIELD(_towerIndicator, Ref<IndicatorComponent>);

  Ref<TowerMapObject> _mapObject;                       // the open tower; null until it has been downloaded
  Ptr<TowerResource> _resource;
  std::function<void()> _clickAction;
};
