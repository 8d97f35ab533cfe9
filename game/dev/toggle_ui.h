// Gives a toggle's background one colour while it is on and another while it is off.
#pragma once
#include "engine/draw/image.h"

class ToggleUI : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(ToggleUI, Component);

  void OnToggleChange(bool state);
  void created() override;

 private:
  FIELD(_background, Ref<Image>);
  FIELD(_activeColor, Color);
  FIELD(_defaultColor, Color);
};
