#include "engine/ui/button.h"

#include "engine/draw/label.h"

DESCRIBE_COMPONENT(Button);
DESCRIBE_COMPONENT(PressArea);

namespace {
void read(const SceneObject& object, uint64_t& sum) {
  if (!object.isActive()) return;
  for (const auto& component : object.components()) {
    if (dynamic_cast<const RunningText*>(component.get())) return;
    if (const auto* label = dynamic_cast<const Label*>(component.get()))
      sum = sum * 31 + std::hash<Text>()(label->text());
  }
  for (const auto& child : object.children()) read(*child, sum);
}
}  // namespace

uint64_t Button::meaning(const SceneObject& object) const {
  uint64_t sum = std::hash<const Object*>()(purpose_);
  read(object, sum);
  return sum;
}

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
