// A button that is on or off and looks like it: sounds, music, notifications.
#pragma once
#include "engine/scene/component.h"

class Button;

class SelectableButton : public Component {
 public:
  COMPONENT(SelectableButton, Component);

  // The action hears of every state, this first one included.
  void Init(bool isOn, std::function<void(bool)> switchAction);
  void SetSwitch(bool isOn);

 private:
  FIELD(_selectedOn, Ref<SceneObject>);
  FIELD(_selectedOff, Ref<SceneObject>);
  REQUIRED_FIELD(_switchButton, Ref<Button>);

  bool _isOn = false;
  std::function<void(bool)> _switchAction;
};
