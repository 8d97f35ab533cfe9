// The lighthouse with the lens of the day in its lamp: on its own page, over the lamp boxes and in the bay.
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

// Lets a red dot tell of everything that waits in the lighthouse.
void ListenToTower(const Ref<IndicatorComponent>& indicator);

// What a lens is called, the floor that is next under it, and what wears its colour.
class TowerLensView : public Component {
 public:
  COMPONENT(TowerLensView, Component);

 protected:
  void ShowLens(TowerType type, const TowerData& tower, const Ptr<TowerResource>& resource);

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

class TowerSelect : public TowerLensView {
 public:
  COMPONENT(TowerSelect, TowerLensView);

  // Without the resource the colours stay as they are.
  void Init(const TowerData& tower, const Ptr<TowerResource>& resource);
  void ShowTower(TowerType type);
  const List<TowerSelectData>& Towers() const { return _towers; }

 private:
  FIELD(_towers, List<TowerSelectData>);
  REQUIRED_FIELD(_selectStone, Ref<Image>);      // Sunday's choice
  FIELD(_indicator, Ref<IndicatorComponent>);
};

// In the bay, where a touch leads inside.
class TowerMapObject : public Component {
 public:
  COMPONENT(TowerMapObject, Component);

  void Init(const MainPack& main, const Ptr<TowerResource>& resource);
  void SetClick(std::function<void()> action);

 private:
  REQUIRED_FIELD(_towerButton, Ref<SquareButtons>);
  FIELD(_towerSelect, Ref<TowerSelect>);         // the locked one has no lens
};
