// Small motions without end: a clock whose hands turn, a button that pulses, a mark that bobs, a text that blinks. They
// start by themselves and move the object that they stand on, unless their template names another one.
#pragma once
#include "engine/motion/tween.h"

class Label;

class Clock_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Clock_Anim, Component);
  void started() override;
  void destroyed() override;

 private:
  FIELD(min, Ref<SceneObject>);
  FIELD(hour, Ref<SceneObject>);
  Tween _tmin, _hour;
};

class Button_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Button_Anim, Component);
  void created() override;
  void destroyed() override { _doScale.kill(); }

 private:
  FIELD(button, Ref<SceneObject>);
  Tween _doScale;
};

class Upgrade_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Upgrade_Anim, Component);
  void started() override;
  void destroyed() override { _doAnchor.kill(); }

 private:
  Tween _doAnchor;
};

class FadeInOut_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(FadeInOut_Anim, Component);
  void created() override;
  void activated() override;
  void deactivated() override { _doalpha.reset(); }

 private:
  FIELD(_fadeTo, float) = 0.5f;
  FIELD(_fadeTime, float) = 1;
  FIELD(_text, Ref<Label>);
  Tween _doalpha;
};
