// A row of information: an icon, a name or a value, perhaps locked up to a level. Leaderboards and overviews derive
// theirs.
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
  void SetValueText(const Text& text, double value);       // a bonus with its value
  void SetLockLevel(bool state, int level);
  void ShowDownLine(bool state);
  Ref<SceneObject> Icon() const;

 protected:
  FIELD(iconImage, Ref<Image>);
  FIELD(nameText, Ref<Label>);
  FIELD(_downLineSwitcher, Ref<SceneObject>);
  FIELD(_lockLevelSwitch, Ref<SceneObject>);
  FIELD(_lockLevelText, Ref<Label>);
};
