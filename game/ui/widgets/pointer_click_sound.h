// What is heard when the element around it is clicked.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class PointerClickSound : public Component, public PointerTarget {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(PointerClickSound, Component);

  void clicked(const Pointer&) override;

 private:
  FIELD(clickSound, Text);                                 // "Button_click"; empty: none
};
