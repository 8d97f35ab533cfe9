// Rows in popups about items and heroes. OverviewRowInfo shows a value of a hero, and TypeRowInfo the kind of an
// item:
//
//   auto row = _rowContainer->Create<OverviewRowInfo>();
//   row->SetPercent(5);
//   _typeRow->InitGadget(FigureType::fire, gadget->level);
#pragma once
#include "engine/core/decimal.h"
#include "game/core/enums.h"
#include "game/ui/widgets/row_info.h"

class LevelPad;

// Shows one value or perk of a hero. It can also show the difference to another hero.
class OverviewRowInfo : public RowInfo {
 public:
  COMPONENT(OverviewRowInfo, RowInfo);

  void SetValue(uint64_t value);
  void SetPercent(int percent);            // 5 is shown as "5%"
  void SetPercent(float percent);          // 0.5 is shown as "0.5%"
  void ShowTransparent(bool state);        // true: the player doesn't have this perk yet
  void ShowValue(bool state);
  void SetReview(const Text& review);      // explains the value. An empty text takes no room

  // For a comparison of another hero with the player's own, call these three functions, in any order:
  //
  //   row->SetComapreValue(difference);         // how much more the own hero has: "+120"; or SetComaprePercent()
  //   row->SetOwn(ownValue, difference);        // the value of the own hero, in green if it is the higher one
  //   row->ShowCompare(difference != 0);        // shows or hides the difference
  void SetComapreValue(const Decimal& value);  // `value` is the difference
  void SetComaprePercent(int value);           // the same, in percent
  void SetOwn(const Text& value, const Decimal& difference);  // an empty text takes no room
  void ShowCompare(bool state);

 private:
  void ColorCompare(const Decimal& difference);

  REQUIRED_FIELD(_valueText, Ref<Label>);
  FIELD(_transparentSwitcher, Ref<SceneObject>);
  FIELD(_compareSwitch, Ref<SceneObject>);
  FIELD(_compareText, Ref<Label>);
  FIELD(_ownText, Ref<Label>);
  FIELD(_reviewText, Ref<Label>);
};

// Shows the kind of an item ("Fire", "Helmet"), and its level.
class TypeRowInfo : public Component {
 public:
  COMPONENT(TypeRowInfo, Component);

  void InitGadget(FigureType type, int level);
  void InitArmor(EquipmentType type, int level);
  void InitJewelry(JewelryType type, int level);
  // Call this with `true` if the item belongs to the player on this device. The item's level then has warning
  // colours until he has reached this level.
  void SetMyProfile(bool state);

 private:
  void Show(const Sprite& icon, const Text& type, int level);

  REQUIRED_FIELD(iconImage, Ref<Image>);
  REQUIRED_FIELD(typeText, Ref<Label>);
  REQUIRED_FIELD(backRarityImage, Ref<Image>);
  REQUIRED_FIELD(_levelPad, Ref<LevelPad>);
};
