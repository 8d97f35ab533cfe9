// Two labels for the heading of an item: IconTypePad shows its type, and LevelPad shows its level.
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

// If the player hasn't reached the level of the item, the label gets other colours.
class LevelPad : public Component {
 public:
  COMPONENT(LevelPad, Component);

  // With `false` the colours never change, because the item belongs to another player.
  void SetMyProfile(bool state) { _myProfile = state; }
  // With `postfix` the text has a word beside the number: "12 level".
  virtual void SetLevel(int level, bool postfix);

 protected:
  FIELD(_levelText, Ref<Label>);
  FIELD(_addLevelWord, bool) = false;   // adds the word in any case
  FIELD(_bg, Ref<Image>);
  FIELD(_levelHigherTextColor, Color);  // the colours for a level that the player hasn't reached
  FIELD(_levelHigherBgColor, Color);
  FIELD(_myProfile, bool) = true;

 private:
  void KeepDefaultColors();

  bool _hasDefaultColors = false;
  Color _defaultTextColorBase;
  Color _defaultBgColor;
};
