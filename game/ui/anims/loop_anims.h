// Small animations that start by themselves and repeat for ever. In a template, write them inside the object that
// they animate. Because of `joinsParent`, they then belong to this object:
//
//   <Image sprite="slots/slot_selected"><Button_Anim/></Image>
#pragma once
#include "engine/motion/tween.h"

class Label;

// Turns the two hands of a clock.
class Clock_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Clock_Anim, Component);
  void started() override;
  void destroyed() override;

 private:
  FIELD(min, Ref<SceneObject>);
  FIELD(hour, Ref<SceneObject>);
  Tween _tmin;
  Tween _hour;
};

// Lets a button shrink a little and grow again, to draw the player's attention to it.
class Button_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Button_Anim, Component);
  void created() override;
  void destroyed() override { _doScale.kill(); }

 private:
  FIELD(button, Ref<SceneObject>);  // if not set, the object of this component
  Tween _doScale;
};

// Moves an upgrade mark up and down.
class Upgrade_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(Upgrade_Anim, Component);
  void started() override;
  void destroyed() override { _doAnchor.kill(); }

 private:
  Tween _doAnchor;
};

// Fades a text out and in.
class FadeInOut_Anim : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(FadeInOut_Anim, Component);
  void created() override;
  void activated() override;
  void deactivated() override { _doalpha.reset(); }

 private:
  FIELD(_fadeTo, float) = 0.5f;  // the lowest opacity
  FIELD(_fadeTime, float) = 1;   // seconds for one direction
  FIELD(_text, Ref<Label>);      // if not set, the label on the same object
  Tween _doalpha;
};
