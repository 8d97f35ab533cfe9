// Changes the colour of a toggle's background when the toggle is switched on or off.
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
