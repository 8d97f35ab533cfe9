// Three views of a perk that the player can find in the tower: TowerPerkSlot is an icon, TowerPerkOverviewRow is
// a row with its name and value, and TowerPerkBlock is a card with its level.
#pragma once
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;
class StarsLevelPad;

class TowerPerkSlot : public Component {
 public:
  COMPONENT(TowerPerkSlot, Component);
  void Set(BonusesType type);

 private:
  REQUIRED_FIELD(_icons, List<Ref<Image>>);
};

class TowerPerkOverviewRow : public Component {
 public:
  COMPONENT(TowerPerkOverviewRow, Component);

  void Set(BonusesType type);                    // shows the icon and the name of the perk
  void SetText(const Text& text);                // replaces the name
  void SetPercent(float percent);                // shows the value of the perk that Set() has chosen
  void ShowValue(bool state);
  void ShowTransparent(bool state);              // for perks that the player hasn't found yet

 private:
  REQUIRED_FIELD(_infoText, Ref<Label>);
  REQUIRED_FIELD(_valueText, Ref<Label>);
  REQUIRED_FIELD(_perkSlot, Ref<TowerPerkSlot>);
  FIELD(_transparentSwitcher, Ref<SceneObject>);

  BonusesType _type{};
};

class TowerPerkBlock : public Component {
 public:
  COMPONENT(TowerPerkBlock, Component);

  void Init(BonusesType type, int32_t level);
  void InitOffer(BonusesType type, int32_t level);  // for a level that the player can buy: its star is hollow
  void SetPercent(float percent);  // shows another value than that of the level

 private:
  REQUIRED_FIELD(_perkSlot, Ref<TowerPerkSlot>);
  REQUIRED_FIELD(_levelPad, Ref<StarsLevelPad>);
  REQUIRED_FIELD(_percentText, Ref<Label>);
  REQUIRED_FIELD(_perkImage, Ref<Image>);
};
