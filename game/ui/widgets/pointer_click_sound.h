// Plays a sound when the player taps its object. The style sheet adds this component to all elements that react
// to taps.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class PointerClickSound : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  static constexpr bool comesFirst = true;  // because the tap may destroy the element
  COMPONENT(PointerClickSound, Component);

  Box reach(const SceneObject& object) const override;
  void pressed(const Pointer&) override;
  void clicked(const Pointer&) override;

 private:
  void Play() const;

  FIELD(clickSound, Text);       // for example "Button_click"; if it is empty, there is no sound
  FIELD(atTouch, bool) = false;  // plays the sound when the finger touches the screen; for tabs
};
