// Small labels of item headers: what kind it is, and its level.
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

// A level, in other colours while the player hasn't reached it.
class LevelPad : public Component {
 public:
  COMPONENT(LevelPad, Component);

  void SetMyProfile(bool state) { _myProfile = state; }    // off: another player's level, never compared
  virtual void SetLevel(int level, bool postfix);          // `postfix`: "12 level"

 protected:
  FIELD(_levelText, Ref<Label>);
  FIELD(_addLevelWord, bool) = false;                      // always with the word
  FIELD(_bg, Ref<Image>);
  FIELD(_levelHigherTextColor, Color);
  FIELD(_levelHigherBgColor, Color);
  FIELD(_myProfile, bool) = true;

 private:
  bool init = false;
  Color _defaultTextColorBase, _defaultBgColor;
};
