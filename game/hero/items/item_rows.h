// Rows that tell about an item or a hero.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"
#include "game/ui/widgets/row_info.h"

class LevelPad;

// One value of a hero's overview, and how it compares with another hero's.
class OverviewRowInfo : public RowInfo {
 public:
  COMPONENT(OverviewRowInfo, RowInfo);

  void SetValue(uint64_t value);
  void SetPercent(int percent);
  void SetPercent(float percent);
  void ShowTransparent(bool state);        // a perk that he hasn't got
  void ShowValue(bool state);
  void ShowCompare(bool state);
  void SetComapreValue(const Decimal& value);
  void SetComaprePercent(int value);

 private:
  REQUIRED_FIELD(_valueText, Ref<Label>);
  FIELD(_transparentSwitcher, Ref<SceneObject>);
  FIELD(_compareSwitch, Ref<SceneObject>);
  FIELD(_compareText, Ref<Label>);
};

// What kind of item it is, and its level.
class TypeRowInfo : public Component {
 public:
  COMPONENT(TypeRowInfo, Component);

  void InitGadget(FigureType type, int level);
  void InitArmor(EquipmentType type, int level);
  void InitJewelry(JewelryType type, int level);
  void SetMyProfile(bool state);           // off: a stranger's item, whose level is no hurdle

 private:
  void Show(const Sprite& icon, const Text& type, int level);

  REQUIRED_FIELD(iconImage, Ref<Image>);
  REQUIRED_FIELD(typeText, Ref<Label>);
  REQUIRED_FIELD(backRarityImage, Ref<Image>);
  REQUIRED_FIELD(_levelPad, Ref<LevelPad>);
};
