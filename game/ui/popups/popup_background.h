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
  // ("Ser" means "Set".) `true` makes the background invisible, but it still blocks touches. `false` makes it
  // dark again.
  void SerTransparent(bool state);
  // Shows this picture of a place. An empty sprite stands for the usual place, which the template shows.
  void ShowPlace(const Sprite& picture);
  // Moves the background directly behind a popup.
  void PutUnder(SceneObject& popup);

  void created() override;

 private:
  FIELD(image, Ref<ColorBox>);
  FIELD(place, Ref<Image>);  // the picture on it
  Sprite _usualPlace;
  float _opacity = 0.5f;  // of the image, as the template has it
  bool _isShown = false;
  Tween _fade;
};
