#include "engine/ui/slider.h"

DESCRIBE_COMPONENT(Slider);

void Slider::setValue(float value) {
  float previous = value_;
  setSilently(value);
  if (value_ != previous) onChange(value_);
}

// Changes the value without a call of onChange.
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

// Makes the filled part and the handle show the value.
void Slider::updateParts() {
  if (fill_) {
    fill_->setActive(share() > 0);
    placeFill();
  }
  if (handle_) placeHandle();
}

// The template says where the filled part begins. With the highest value, it reaches the end of its parent.
void Slider::placeFill() {
  auto placement = fill_->placement();
  float begin = alongSlider(placement.anchorMin);
  float end = mix(begin, 1.f, share());
  setAlongSlider(placement.anchorMax, end);
  fill_->place(placement);
}

void Slider::placeHandle() {
  auto placement = handle_->placement();
  setAlongSlider(placement.anchorMin, share());
  setAlongSlider(placement.anchorMax, share());
  handle_->place(placement);
}

// Sets the value to the place of the finger.
void Slider::follow(const Pointer& pointer) {
  Box box = object().box();
  float length = alongSlider(box.size());
  if (!interactable_ || length <= 0) return;

  float fingerDistance = alongSlider(pointer.in(object())) - alongSlider(box.min);  // from the slider's start
  setValue(lowest_ + fingerDistance / length * (highest_ - lowest_));
}

bool Slider::takesDrag(Vec2 direction) const {
  bool isVertical = std::abs(direction.y) > std::abs(direction.x);
  return interactable_ && isVertical == vertical_;
}

Box Slider::reach(const SceneObject& object) const { return interactable_ ? object.box() : nowhere; }
