#include "engine/motion/pose.h"

#include "engine/draw/image.h"
#include "engine/draw/sprite_view.h"

namespace {
// Calls use(component) for the component that shows the object's sprite, if it has one.
template <class Use>
void withSpriteComponent(const SceneObject& object, const Use& use) {
  if (auto image = object.get<Image>()) use(*image);
  else if (auto view = object.get<SpriteView>()) use(*view);
}
}  // namespace

// Returns how a clip changes one part of the body at this time.
Pose Pose::of(const ClipTrack& track, float time) {
  Pose pose;
  if (!track.move.empty()) pose.move = track.move.at(time);
  if (!track.turn.empty()) pose.turn = track.turn.at(time);
  if (!track.scale.empty()) pose.scale = track.scale.at(time);
  if (!track.color.empty()) pose.color = track.color.at(time);
  if (!track.sprite.empty()) pose.sprite = track.sprite.at(time);
  if (!track.active.empty()) pose.active = track.active.at(time);
  return pose;
}

Pose Pose::operator+(const Pose& other) const {
  return {.move = move + other.move,
          .turn = turn + other.turn,
          .scale = scale * other.scale,
          .color = color * other.color,
          .sprite = other.sprite ? other.sprite : sprite,
          .active = other.active ? other.active : active};
}

Pose mix(const Pose& from, const Pose& to, float share) {
  return {.move = mix(from.move, to.move, share),
          .turn = mix(from.turn, to.turn, share),
          .scale = mix(from.scale, to.scale, share),
          .color = mix(from.color, to.color, share),
          .sprite = to.sprite,
          .active = to.active};
}

// Chooses the object that is animated, and remembers how it looks without animation.
void AnimatedPart::bind(const Ref<SceneObject>& object) {
  if (object_ == object) return;

  object_ = object;
  shown_ = {};
  if (!object) return;

  restPosition_ = object->position();
  restScale_ = object->scale();
  restRotation_ = object->rotation();
  isActiveAtRest_ = object->isActiveSelf();
  if (auto colored = object->get<Colored>()) restColor_ = colored->color();
  withSpriteComponent(*object, [this](const auto& component) { restSprite_ = component.sprite(); });
}

// Moves the object into this pose. Writes only the properties that have changed since the last pose, so that other
// code can set the others.
void AnimatedPart::show(const Pose& pose) {
  if (!object_ || pose == shown_) return;
  auto& object = *object_;

  if (pose.move != shown_.move) object.setPosition(restPosition_ + pose.move);
  if (pose.turn != shown_.turn) object.setRotation(restRotation_ + pose.turn);
  if (pose.scale != shown_.scale) object.setScale(restScale_ * pose.scale);
  if (pose.color != shown_.color) {
    if (auto colored = object.get<Colored>()) colored->setColor(restColor_ * pose.color);
  }
  if (pose.sprite != shown_.sprite) {
    Sprite sprite = pose.sprite.value_or(restSprite_);
    withSpriteComponent(object, [&](auto& component) { component.setSprite(sprite); });
  }

  // Call setActive() last, because it runs other components' code, which may show another pose.
  bool changesActive = pose.active != shown_.active;
  shown_ = pose;
  if (changesActive) object.setActive(pose.active.value_or(isActiveAtRest_));
}
