// An Animator moves the parts of a body. A Pose is the difference between a part with and without animation, and
// an AnimatedPart applies it to the part's object.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/motion/clip.h"
#include "engine/scene/scene_object.h"

// A default Pose changes nothing.
struct Pose {
  Vec2 move;                     // added to the position
  float turn = 0;                // added to the rotation
  Vec2 scale{1, 1};              // multiplies the scale
  Color color;                   // multiplies the colour
  std::optional<Sprite> sprite;  // replaces the sprite
  std::optional<bool> active;    // replaces the active state

  // Returns the pose that a clip's track gives to its part at this time.
  static Pose of(const ClipTrack& track, float time);
  // Returns a pose with the effects of both. If both have a sprite or an active state, that of `other` is used.
  Pose operator+(const Pose& other) const;
  bool operator==(const Pose&) const = default;
};
Pose mix(const Pose& from, const Pose& to, float share);

// An object that an animator moves. It remembers the position, rotation and so on that the object has at rest,
// and applies each Pose to them.
class AnimatedPart {
 public:
  AnimatedPart(Text name, const Ref<SceneObject>& object) : name(std::move(name)) { bind(object); }

  // Chooses the object that is moved. If it isn't the same object as before, its current position, rotation, colour
  // and so on are stored as those at rest.
  void bind(const Ref<SceneObject>& object);
  // Forgets the object. The next bind() then stores all of this anew, even for the same object.
  void release() { bind({}); }
  void show(const Pose& pose);

  Text name;

 private:
  Ref<SceneObject> object_;

  // The look of the object without animation.
  Vec2 restPosition_, restScale_;
  float restRotation_ = 0;
  Color restColor_;
  Sprite restSprite_;
  bool isActiveAtRest_ = true;

  Pose shown_;  // the pose that show() has applied last
};
