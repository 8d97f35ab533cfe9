// A row with an icon and a text. It can be shown as locked, with the level that opens it. The rows of
// leaderboards and other lists are derived from this class. The class RowContainer holds a list of rows.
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
  // Shows the description of a bonus with its value. `text` is the name of a BonusesType.
  void SetValueText(const Text& text, double value);
  // Shows whether the row is locked. `level` is the level that opens it.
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
