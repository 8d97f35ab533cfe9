// The tower with the amp of the day in its lamp: on its own page, over the lamp boxes and in the map.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class IndicatorComponent;
class Label;
class SquareButtons;
struct MainPack;
struct TowerData;
struct TowerResource;

// Lets a red dot tell of everything that waits in the tower.
void ListenToTower(const Ref<IndicatorComponent>& indicator);

// What an amp is called, the floor that is next under it, and what wears its colour.
class TowerAmpView : public Component {
 public:
  COMPONENT(TowerAmpView, Component);

 protected:
  void ShowAmp(TowerType type, const TowerData& tower, const Ptr<TowerResource>& resource);

 private:
  FIELD(_colorImages, List<Ref<Image>>);
  FIELD(_name, Ref<Label>);
  FIELD(_level, Ref<Label>);
};

struct TowerSelectData {
  RECORD(TowerSelectData);
  FIELD(_type, TowerType) = TowerType::none;
  FIELD(_tower, Ref<SceneObject>);
};

class TowerSelect : public TowerAmpView {
 public:
  COMPONENT(TowerSelect, TowerAmpView);

  // Without the resource the colours stay as they are.
  void Init(const TowerData& tower, const Ptr<TowerResource>& resource);
  void ShowTower(TowerType type);
  const List<TowerSelectData>& Towers() const { return _towers; }

 private:
  FIELD(_towers, List<TowerSelectData>);
  REQUIRED_FIELD(_selectStone, Ref<Image>);      // Sunday's choice
  FIELD(_indicator, Ref<IndicatorComponent>);
};

// In the map, where a touch leads inside.
class TowerMapObject : public Component {
 public:
  COMPONENT(TowerMapObject, Component);

  void Init(const MainPack& main, const Ptr<TowerResource>& resource);
  void SetClick(std::function<void()> action);

 private:
  REQUIRED_FIELD(_towerButton, Ref<SquareButtons>);
  FIELD(_towerSelect, Ref<TowerSelect>);         // the locked one has no amp
};
