// Two small labels in the heading of an item. IconTypePad shows the item's type, and LevelPad shows its level.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/enums.h"

class Image;
class Label;

class IconTypePad : public Component {
 public:
  COMPONENT(IconTypePad, Component);

  void Set(FigureType type);
  void Set(EquipmentType type);

 private:
  FIELD(_icon, Ref<Image>);
  FIELD(_typeText, Ref<Label>);
};

// Shows the level that an item requires. If the player hasn't reached this level, the label has warning colours.
class LevelPad : public Component {
 public:
  COMPONENT(LevelPad, Component);

  // If the item belongs to another player, call this with `false` before SetLevel(). The label then never gets
  // warning colours.
  void SetMyProfile(bool state) { _myProfile = state; }
  // Shows a level: "Lv 7", or only "7" if `postfix` is false.
  virtual void SetLevel(int level, bool postfix);

 protected:
  FIELD(_levelText, Ref<Label>);
  FIELD(_addLevelWord, bool) = false;   // shows "Lv 7" in any case
  FIELD(_bg, Ref<Image>);
  FIELD(_levelHigherTextColor, Color);  // the colours for a level that the player hasn't reached
  FIELD(_levelHigherBgColor, Color);
  FIELD(_myProfile, bool) = true;       // the item belongs to the player on this device

 private:
  void KeepDefaultColors();

  bool _hasDefaultColors = false;
  Color _defaultTextColorBase;
  Color _defaultBgColor;
};
