#include "game/shell/popup_background.h"

#include "engine/draw/image.h"
#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/template/styles.h"

DESCRIBE_COMPONENT(PopupBackground);

void PopupBackground::created() {
  // Keeps the alpha set in the prefab, so that SerTransparent(false) can restore it.
  if (image) _opacity = image->color().a;
}

void PopupBackground::activated() { fadeTo(object().getOrAdd<Tint>(), 1, styleNumber("dimmer_seconds")).from(0).ease(Ease::linear); }

void PopupBackground::Show(bool state) { object().setActive(state); }

void PopupBackground::SerTransparent(bool state) {
  if (image) image->setColor(image->color().withAlpha(state ? 0 : _opacity));
}

void PopupBackground::PutUnder(SceneObject& popup) {
  object().setParent(*popup.parent());
  // Moving last first keeps the background from shifting the popup's index. In [background, a,
  // popup, b] the popup is at 2, then at 1 in [a, popup, b, background]; inserting at 1 gives [a,
  // background, popup, b].
  object().moveLast();
  object().setSiblingIndex(popup.siblingIndex());
}
