// Views that show the tower with one of its amps. An amp (amplifier) adds damage to the figures of one element.
// Each day of the week has its own amp. There is only one tower: a TowerType is the type of an amp.
//
//   TowerSelect       the picture of the tower with today's amp, for pages and popups
//   TowerMapObject    the tower on the global map, which the player can press; contains a TowerSelect
//   TowerAmpView      only a base class: shows the name, the colour and the level of an amp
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

// Makes a red dot appear whenever the player can collect something in the tower. `indicator` may be null.
void AddTowerSignals(const Ref<IndicatorComponent>& indicator);

// Shows the name and the colour of an amp (amplifier), and how far the player has come with this amp: the level of
// the tower where he fights next. TowerSelect and the cards of TowerSelectPopup derive from this class.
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

// The picture of the tower for one amp (amplifier).
struct TowerSelectData {
  RECORD(TowerSelectData);
  FIELD(_type, TowerType) = TowerType::none;
  FIELD(_tower, Ref<SceneObject>);
};

// The picture of the tower. It depends on today's amp (amplifier), which adds damage to the figures of one
// element. On Sundays, this is the amp that the player has selected.
class TowerSelect : public TowerAmpView {
 public:
  COMPONENT(TowerSelect, TowerAmpView);

  // Shows the tower, and the name, the level and the colour of today's amp (amplifier). If `resource` is null,
  // the colours don't change.
  void Init(const TowerData& tower, const Ptr<TowerResource>& resource);
  // Shows only the picture of the tower for this amp, without a name and a level.
  void ShowTower(TowerType amp);
  const List<TowerSelectData>& Towers() const { return _towers; }  // the pictures for all amps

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
