// A row with an icon and a text. It may be locked until the player has reached a level. Leaderboards and other lists
// derive their rows from this class. RowContainer holds a list of them.
#pragma once
#include "engine/scene/component.h"

class Image;
class Label;
class Sprite;

class RowInfo : public Component {
 public:
  COMPONENT(RowInfo, Component);

  void SetIcon(const Sprite& sprite);
  void SetText(const Text& text);
  void SetPlace(int place) { SetText(std::to_string(place)); }
  // Describes a bonus. `text` is the name of its BonusesType.
  void SetValueText(const Text& text, double value);
  // `state` tells whether the row is locked. `level` is the level that opens it.
  void SetLockLevel(bool state, int level);
  void ShowDownLine(bool state);  // the line below the row
  Ref<SceneObject> Icon() const;

 protected:
  FIELD(iconImage, Ref<Image>);
  FIELD(nameText, Ref<Label>);
  FIELD(_downLineSwitcher, Ref<SceneObject>);
  FIELD(_lockLevelSwitch, Ref<SceneObject>);
  FIELD(_lockLevelText, Ref<Label>);
};
