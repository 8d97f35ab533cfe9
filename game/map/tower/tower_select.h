// Views of the tower that show an amp: TowerSelect on the battle page and in the popup with the boxes, and
// TowerMapObject on the global map.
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

// Adds the signals of the tower to a red dot: it is shown if the player can collect
// something there. `indicator` may be null.
void AddTowerSignals(const Ref<IndicatorComponent>& indicator);

// The base of the views that show an amp: its name, its colour, and the level that the player fights for next.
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

// The picture of the tower for one amp.
struct TowerSelectData {
  RECORD(TowerSelectData);
  FIELD(_type, TowerType) = TowerType::none;
  FIELD(_tower, Ref<SceneObject>);
};

// Shows the tower with today's amp. On Sundays, it shows the amp that the player has chosen.
class TowerSelect : public TowerAmpView {
 public:
  COMPONENT(TowerSelect, TowerAmpView);

  // Shows the tower with the name, the level and the colour of today's amp. If `resource`
  // is null, the colours don't change.
  void Init(const TowerData& tower, const Ptr<TowerResource>& resource);
  // Shows only the picture of the tower for this amp, without a name and a level.
  void ShowTower(TowerType type);
  const List<TowerSelectData>& Towers() const { return _towers; }

 private:
  FIELD(_towers, List<TowerSelectData>);
  REQUIRED_FIELD(_selectStone, Ref<Image>);      // the amp that the player has chosen for Sunday
  FIELD(_indicator, Ref<IndicatorComponent>);
};

// The tower on the global map. A click opens the tower's window.
class TowerMapObject : public Component {
 public:
  COMPONENT(TowerMapObject, Component);

  void Init(const MainPack& main, const Ptr<TowerResource>& resource);
  void SetClick(std::function<void()> action);

 private:
  REQUIRED_FIELD(_towerButton, Ref<SquareButtons>);
  FIELD(_towerSelect, Ref<TowerSelect>);         // null in the locked tower
};
