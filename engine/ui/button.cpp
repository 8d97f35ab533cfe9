#include "engine/ui/button.h"

#include "engine/draw/label.h"

DESCRIBE_COMPONENT(Button);
DESCRIBE_COMPONENT(PressArea);

namespace {
// Returns true if the object shows a text that changes by itself, such as a countdown.
bool isRunningText(const SceneObject& object) {
  return std::ranges::any_of(object.components(), [](const auto& component) {
    return dynamic_cast<const RunningText*>(component.get()) != nullptr;
  });
}

// Adds the visible texts of a button to a hash, so that the hash changes if the button shows another price, for
// example. Leaves out countdowns, because a click does the same whatever they show.
void hashTexts(const SceneObject& object, uint64_t& hash) {
  if (!object.isActive() || isRunningText(object)) return;

  for (const auto& component : object.components()) {
    const auto* label = dynamic_cast<const Label*>(component.get());
    if (label) hash = hash * 31 + std::hash<Text>()(label->text());
  }
  for (const auto& child : object.children()) hashTexts(*child, hash);
}

void setGreyOutlines(const SceneObject& button, bool on) {
  for (const auto& component : button.components()) {
    auto* label = dynamic_cast<Label*>(component.get());
    if (label) label->setDulled(on);
  }
  for (const auto& child : button.children()) setGreyOutlines(*child, on);
}
}  // namespace

// Returns a number that changes if a click would do something else than before.
uint64_t Button::actionId(const SceneObject& object) const {
  uint64_t hash = std::hash<const Object*>()(purpose_);
  hashTexts(object, hash);
  return hash;
}

void Button::created() {
  if (!interactable_) updateFrame();
}

void Button::deactivated() {
  isPressed_ = false;
  motion_.reset(*this);
}

void Button::setInteractable(bool on) {
  if (interactable_ == on) return;

  interactable_ = on;
  if (!interactable_) cancelPress();
  updateFrame();
}

void Button::setDimmed(bool on) {
  dimmed_ = on;
  updateFrame();
}

// Shows the frame that fits the button's state: the normal one or the disabled one.
void Button::updateFrame() {
  auto image = get<Image>();
  if (!image || !disabledFrame_) return;

  // Read the normal frame from the image each time, because other code may have changed it.
  bool showsNormalFrame = image->sprite() != disabledFrame_;
  if (showsNormalFrame) normalFrame_ = image->sprite();

  bool looksDisabled = dimmed_ || !interactable_;
  image->setSprite(looksDisabled ? disabledFrame_ : normalFrame_);
  setGreyOutlines(object(), looksDisabled);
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

void Button::cancelled(const Pointer&) { cancelPress(); }

void Button::cancelPress() {
  isPressed_ = false;
  motion_.release(*this);
}

void Button::clicked(const Pointer&) {
  // This is false if the button wasn't interactable when the finger came down.
  bool wasPressed = std::exchange(isPressed_, false);
  if (wasPressed && interactable_) onClick();
}

void PressArea::pressed(const Pointer&) { onPress(); }
