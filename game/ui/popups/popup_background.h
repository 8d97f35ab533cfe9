// The background of the top popup. It dims the rest of the screen and takes its touches away. There is only one,
// which moves from popup to popup.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ColorBox;

class PopupBackground : public Component {
 public:
  COMPONENT(PopupBackground, Component);

  // Fades in or out. When it begins to fade out, it takes no touches any more.
  void Show(bool state);
  // Without dimming, the background still takes the touches.
  void SerTransparent(bool state);
  // Moves the background right below a popup.
  void PutUnder(SceneObject& popup);

  void created() override;

 private:
  FIELD(image, Ref<ColorBox>);
  float _opacity = 0.5f;  // of the image, as the template has it
  bool _isShown = false;
  Tween _fade;
};
