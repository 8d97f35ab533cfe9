// Changes the colour of a toggle's background when the toggle is switched on or off.
#pragma once
#include "engine/draw/image.h"

class ToggleUI : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(ToggleUI, Component);

  void created() override;

 private:
  void OnToggleChange(bool state);

  FIELD(_background, Ref<Image>);
  FIELD(_activeColor, Color);
  FIELD(_defaultColor, Color);
};
