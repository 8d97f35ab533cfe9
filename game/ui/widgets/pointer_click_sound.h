// What is heard when the element around it is tapped. The style sheet gives one to everything that acts.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class PointerClickSound : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;
  static constexpr bool comesFirst = true;       // the click may close what it stands on
  COMPONENT(PointerClickSound, Component);

  Box reach(const SceneObject& object) const override;
  void pressed(const Pointer&) override;
  void clicked(const Pointer&) override;

 private:
  void Play() const;

  FIELD(clickSound, Text);                                 // "Button_click"; empty: none
  FIELD(atTouch, bool) = false;                            // for what acts as soon as it is touched, as tabs do
};
