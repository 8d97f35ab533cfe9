#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(Slider);

void Slider::setValue(float value) {
  float previous = value_;
  setSilently(value);
  if (value_ != previous) onChange(value_);
}

void Slider::setSilently(float value) {
  if (std::isnan(value)) return;
  if (whole_) value = std::round(value);

  // A template may give the limits the wrong way round.
  auto [min, max] = std::minmax({lowest_, highest_});
  value_ = std::clamp(value, min, max);
  updateParts();
}

void Slider::setRange(float lowest, float highest) {
  lowest_ = lowest;
  highest_ = highest;
  setValue(value_);
}

float Slider::share() const {
  if (highest_ == lowest_) return 0;
  return std::clamp((value_ - lowest_) / (highest_ - lowest_), 0.f, 1.f);
}

// Makes the handle and the filled part show the value. `vector.*axis()` is the x of a vector if the slider is
// horizontal, and its y if the slider is vertical. `share()` is 0 for the lowest value and 1 for the highest.
void Slider::updateParts() {
  if (fill_) {
    fill_->setActive(share() > 0);

    // The template chooses where the filled part begins. If share() is 1, the filled part ends at the end of its
    // parent.
    auto placement = fill_->placement();
    float begin = placement.anchorMin.*axis();
    float end = mix(begin, 1.f, share());
    placement.anchorMax.*axis() = end;
    fill_->place(placement);
  }
  if (handle_) {
    auto placement = handle_->placement();
    placement.anchorMin.*axis() = share();
    placement.anchorMax.*axis() = share();
    handle_->place(placement);
  }
}

// Sets the value to the place of the finger.
void Slider::follow(const Pointer& pointer) {
  Box box = object().box();
  float length = box.size().*axis();
  if (!interactable_ || length <= 0) return;

  float fingerPlace = pointer.in(object()).*axis() - box.min.*axis();
  setValue(lowest_ + fingerPlace / length * (highest_ - lowest_));
}

bool Slider::takesDrag(Vec2 direction) const {
  bool isVertical = std::abs(direction.y) > std::abs(direction.x);
  return interactable_ && isVertical == vertical_;
}

Box Slider::reach(const SceneObject& object) const { return interactable_ ? object.box() : nowhere; }
