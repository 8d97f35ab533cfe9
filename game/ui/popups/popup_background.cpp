#include "game/ui/popups/popup_background.h"

#include "engine/draw/image.h"
#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"
#include "engine/ui/input.h"

DESCRIBE_COMPONENT(PopupBackground);

void PopupBackground::created() {
  if (image) _opacity = image->color().a;
  if (place) _usualPlace = place->sprite();
}

// Fades the background in or out. The Blocker, which stops touches, is switched on or off at once.
void PopupBackground::Show(bool state) {
  if (state == _isShown) return;
  _isShown = state;

  get<Blocker>()->setEnabled(state);
  _fade.kill();
  if (state) FadeIn();
  else FadeOut();
}

// If the background is still fading out, it fades in again from its present opacity.
void PopupBackground::FadeIn() {
  auto tint = object().getOrAdd<Tint>();
  bool isFadingOut = object().isActiveSelf();
  if (!isFadingOut) tint->setAlpha(0);

  object().setActive(true);
  _fade = fadeTo(tint, 1, styleNumber("dimmer_seconds")).ease(Ease::linear);
}

void PopupBackground::FadeOut() {
  auto hide = [this] { object().setActive(false); };
  _fade = fadeTo(object().getOrAdd<Tint>(), 0, styleNumber("dialog_close_seconds")).ease(Ease::quad_in).then(hide);
}

void PopupBackground::SerTransparent(bool state) {
  if (!image) return;

  float opacity = state ? 0 : _opacity;
  image->setColor(image->color().withAlpha(opacity));
  image->object().setActive(!state);  // also hides the pictures on the background
}

void PopupBackground::ShowPlace(const Sprite& picture) {
  if (place) place->setSprite(picture ? picture : _usualPlace);
}

void PopupBackground::PutUnder(SceneObject& popup) {
  object().setParent(*popup.parent());
  object().moveLast();  // otherwise, the next step could change the popup's index
  object().setSiblingIndex(popup.siblingIndex());
}
