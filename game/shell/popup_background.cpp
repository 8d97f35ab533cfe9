#include "game/shell/popup_background.h"

#include "engine/draw/image.h"

DESCRIBE_COMPONENT(PopupBackground);

void PopupBackground::created() {
  if (image) _opacity = image->color().a;
}

void PopupBackground::Show(bool state) { object().setActive(state); }

void PopupBackground::SerTransparent(bool state) {
  if (image) image->setColor(image->color().withAlpha(state ? 0 : _opacity));
}

void PopupBackground::PutUnder(SceneObject& popup) {
  object().setParent(*popup.parent());
  object().moveLast();
  object().setSiblingIndex(popup.siblingIndex());
}
