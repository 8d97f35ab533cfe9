// A switch for a setting that is on or off, such as the music.
#pragma once
#include "engine/scene/component.h"

class Button;

class SelectableButton : public Component {
 public:
  COMPONENT(SelectableButton, Component);

  // `switchAction` runs with the state after each change. It also runs once now.
  void Init(bool isOn, std::function<void(bool)> switchAction);
  void SetSwitch(bool isOn);

 private:
  FIELD(_selectedOn, Ref<SceneObject>);
  FIELD(_selectedOff, Ref<SceneObject>);
  REQUIRED_FIELD(_switchButton, Ref<Button>);

  bool _isOn = false;
  std::function<void(bool)> _switchAction;
};
