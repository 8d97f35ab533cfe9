// What lies between the top dialog and the rest of the screen: it dims the rest and keeps taps from it.
#pragma once
#include "engine/scene/component.h"

class ColorBox;

class PopupBackground : public Component {
 public:
  COMPONENT(PopupBackground, Component);

  void Show(bool state);
  void SerTransparent(bool state);          // only keeps taps away
  // Moves it right under a dialog.
  void PutUnder(SceneObject& popup);

  void created() override;
  void activated() override;                // fades in

 private:
  FIELD(image, Ref<ColorBox>);
  float _opacity = 0.5f;
};
