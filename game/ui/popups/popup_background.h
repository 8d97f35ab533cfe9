// What lies between the top popup and the rest of the screen: it dims the rest and keeps taps from it.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ColorBox;

class PopupBackground : public Component {
 public:
  COMPONENT(PopupBackground, Component);

  void Show(bool state);                    // fades in and out; taps pass at once when it goes
  void SerTransparent(bool state);          // only keeps taps away
  // Moves it right under a popup.
  void PutUnder(SceneObject& popup);

  void created() override;

 private:
  FIELD(image, Ref<ColorBox>);
  float _opacity = 0.5f;
  bool _isShown = false;
  Tween _fade;
};
