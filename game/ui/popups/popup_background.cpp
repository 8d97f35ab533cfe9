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

// The blocker stops touches at once, while the colour fades in or out.
void PopupBackground::Show(bool state) {
  if (state == _isShown) return;
  _isShown = state;

  auto tint = object().getOrAdd<Tint>();
  get<Blocker>()->setEnabled(state);

  _fade.kill();
  if (state) {
    bool wasHidden = !object().isActiveSelf();
    if (wasHidden) tint->setAlpha(0);  // otherwise it is still fading out, and the colour returns from where it is
    object().setActive(true);
    _fade = fadeTo(tint, 1, styleNumber("dimmer_seconds")).ease(Ease::linear);
  } else {
    _fade = fadeTo(tint, 0, styleNumber("dialog_close_seconds")).ease(Ease::quad_in).then([this] {
      object().setActive(false);
    });
  }
}

void PopupBackground::SerTransparent(bool state) {
  if (!image) return;

  float opacity = state ? 0 : _opacity;
  image->setColor(image->color().withAlpha(opacity));
  image->object().setActive(!state);  // also hides the pictures on it, which have colours of their own
}

void PopupBackground::ShowPlace(const Sprite& picture) {
  if (place) place->setSprite(picture ? picture : _usualPlace);
}

void PopupBackground::PutUnder(SceneObject& popup) {
  object().setParent(*popup.parent());
  object().moveLast();  // otherwise, the next step could change the popup's index
  object().setSiblingIndex(popup.siblingIndex());
}
