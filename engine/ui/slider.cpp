#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(Slider);

void Slider::setValue(float value) {
  float before = value_;
  setSilently(value);
  if (value_ != before) onChange(value_);
}

void Slider::setSilently(float value) {
  if (std::isnan(value)) return;
  if (whole_) value = std::round(value);
  value_ = std::clamp(value, std::min(lowest_, highest_), std::max(lowest_, highest_));
  show();
}

void Slider::setRange(float lowest, float highest) {
  lowest_ = lowest;
  highest_ = highest;
  setValue(value_);
}

float Slider::share() const {
  return highest_ == lowest_ ? 0 : std::clamp((value_ - lowest_) / (highest_ - lowest_), 0.f, 1.f);
}

void Slider::show() {
  auto axis = vertical_ ? &Vec2::y : &Vec2::x;
  if (fill_) {
    fill_->setActive(share() > 0);
    auto placement = fill_->placement();
    placement.anchorMax.*axis = placement.anchorMin.*axis + share() * (1 - placement.anchorMin.*axis);
    fill_->place(placement);
  }
  if (handle_) {
    auto placement = handle_->placement();
    placement.anchorMin.*axis = placement.anchorMax.*axis = share();
    handle_->place(placement);
  }
}

void Slider::follow(const Pointer& pointer) {
  auto axis = vertical_ ? &Vec2::y : &Vec2::x;
  Box box = object().box();
  float length = box.size().*axis;
  if (interactable_ && length > 0)
    setValue(lowest_ + (pointer.in(object()).*axis - box.min.*axis) / length * (highest_ - lowest_));
}

bool Slider::takesDrag(Vec2 direction) const {
  return interactable_ && (std::abs(direction.y) > std::abs(direction.x)) == vertical_;
}

Box Slider::reach(const SceneObject& object) const { return interactable_ ? object.box() : nowhere; }
