// A switch for a setting that is on or off, such as the music.
#pragma once
#include "engine/scene/component.h"

class Button;

class SelectableButton : public Component {
 public:
  COMPONENT(SelectableButton, Component);

  // Sets whether the switch is on. `switchAction` runs at once with this state, and again with the new state after
  // each change.
  void Init(bool isOn, std::function<void(bool)> switchAction);
  void SetSwitch(bool isOn);

 private:
  FIELD(_selectedOn, Ref<SceneObject>);
  FIELD(_selectedOff, Ref<SceneObject>);
  REQUIRED_FIELD(_switchButton, Ref<Button>);

  bool _isOn = false;
  std::function<void(bool)> _switchAction;
};
