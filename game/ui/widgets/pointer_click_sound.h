// What is heard when the element around it is clicked.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class PointerClickSound : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;
  static constexpr bool comesFirst = true;       // the click may close what it stands on
  COMPONENT(PointerClickSound, Component);

  Box reach(const SceneObject& object) const override;
  void clicked(const Pointer&) override;

 private:
  FIELD(clickSound, Text);                                 // "Button_click"; empty: none
};
