#include "engine/ui/button.h"

DESCRIBE_COMPONENT(Button);
DESCRIBE_COMPONENT(PressArea);

void Button::created() {
  if (!interactable_) showFrame();
}

void Button::deactivated() {
  isPressed_ = false;
  motion_.reset(*this);
}

void Button::setInteractable(bool on) {
  if (interactable_ == on) return;
  interactable_ = on;
  if (!on) cancelled({});
  showFrame();
}

void Button::setDimmed(bool on) {
  dimmed_ = on;
  showFrame();
}

void Button::showFrame() {
  auto image = get<Image>();
  if (!image || !disabledFrame_) return;
  if (image->sprite() != disabledFrame_) frame_ = image->sprite();
  image->setSprite(dimmed_ || !interactable_ ? disabledFrame_ : frame_);
}

void Button::setTint(const Color& color) {
  if (auto image = get<Image>()) image->setColor(color);
}

void Button::pressed(const Pointer&) {
  if (!interactable_) return;
  isPressed_ = true;
  if (moves_) motion_.press(*this);
}

void Button::released(const Pointer&) { motion_.release(*this); }

void Button::cancelled(const Pointer&) {
  isPressed_ = false;
  motion_.release(*this);
}

void Button::clicked(const Pointer&) {
  if (std::exchange(isPressed_, false) && interactable_) onClick();
}

void PressArea::pressed(const Pointer&) { onPress(); }
