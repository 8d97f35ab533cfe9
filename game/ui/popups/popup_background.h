// The dark layer behind the popup on top. It hides the rest of the screen and blocks its touches. There is only
// one such layer, which is moved when another popup is on top.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/motion/tween.h"
#include "engine/scene/component.h"

class ColorBox;
class Image;

class PopupBackground : public Component {
 public:
  COMPONENT(PopupBackground, Component);

  // Lets the background fade in or out. It stops blocking touches as soon as it begins to fade out.
  void Show(bool state);
  // Makes the background invisible, but it still blocks touches. `false` makes it dark again. ("Ser" means "Set".)
  void SerTransparent(bool state);
  // Shows a picture on the background. If `picture` is empty, shows the one from the template.
  void ShowPlace(const Sprite& picture);
  // Moves the background directly behind a popup.
  void PutUnder(SceneObject& popup);

  void created() override;

 private:
  void FadeIn();
  void FadeOut();

  FIELD(image, Ref<ColorBox>);
  FIELD(place, Ref<Image>);  // shows the picture
  Sprite _usualPlace;
  float _opacity = 0.5f;  // the opacity that the template has set
  bool _isShown = false;
  Tween _fade;
};
