// How far parts are from the way they lie in their template.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/motion/clip.h"
#include "engine/scene/scene_object.h"

struct Pose {
  Vec2 move;
  float turn = 0;
  Vec2 scale{1, 1};
  Color color;
  std::optional<Sprite> sprite;
  std::optional<bool> active;

  static Pose of(const ClipTrack& track, float time);
  Pose operator+(const Pose& other) const;
  bool operator==(const Pose&) const = default;
};
Pose mix(const Pose& from, const Pose& to, float share);

// A part of the animator's object, and how it lies when nothing moves it.
class AnimatedPart {
 public:
  AnimatedPart(Text name, const Ref<SceneObject>& object) : name(std::move(name)) { bind(object); }

  void bind(const Ref<SceneObject>& object);
  void show(const Pose& pose);

  Text name;

 private:
  Ref<SceneObject> object_;
  Vec2 position_, scale_;
  float rotation_ = 0;
  Color color_;
  Sprite sprite_;
  bool active_ = true;
  Pose shown_;
};
