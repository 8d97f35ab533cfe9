// The changes that tweens can make:
//
//   scaleTo(_text, 1.25f, 0.3);                    changes the scale to 1.25 in 0.3 seconds
//   scaleFrom(_text, 0.4f, 0.3);                   sets it to 0.4 at once, and changes it back to its old value
//   scaleTo(_text, 1.25f, 0.3).from(0.4f);         sets it to 0.4 at once, and changes it to 1.25
//   moveYTo(_block, -8, 2).relative();             moves the block down by 8
//
// A "To" change begins at the value that it finds after its delay. tween.h tells what else a tween can do.
#pragma once
#include "engine/motion/properties.h"
#include "engine/motion/tween.h"

// The tween that the functions below return. Besides the settings of every Tween, it can choose where to start.
template <class Value>
class ChangeTween : public Tween {
 public:
  explicit ChangeTween(Ptr<tween::Change<Value>> change) : Tween(started(std::move(change))) {}

  // Makes the change begin at `start`. The value is set to `start` at once, even if the tween has a delay.
  ChangeTween from(Value start) const {
    change().startFrom(start);
    return *this;
  }
  ChangeTween from(float start) const
    requires std::same_as<Value, Vec2>
  {
    return from(Vec2{start, start});
  }
  // Runs from the goal to the current value: sets the value to the goal at once, and then changes it back.
  ChangeTween fromGoal() const {
    change().turnRound();
    return *this;
  }
  // Adds the goal to the value at the start: from 5, moveYTo(_block, -8, 2).relative() moves to -3.
  // Not for colours.
  ChangeTween relative() const {
    change().addToStart();
    return *this;
  }

 private:
  tween::Change<Value>& change() const { return static_cast<tween::Change<Value>&>(*step_); }
};

namespace tween {
// Creates the tween for a property (properties.h). The functions below call this.
template <class Property, class Value, class Target = SceneObject>
ChangeTween<Value> change(std::type_identity_t<Target>* target, Value goal, double seconds) {
  return ChangeTween<Value>(make<PropertyChange<Property, Target, Value>>(target, goal, seconds));
}
}  // namespace tween

// ---- Scale

inline auto scaleTo(const TweenTarget& target, Vec2 scale, double seconds) {
  return tween::change<tween::Scale>(target, scale, seconds);
}
inline auto scaleTo(const TweenTarget& target, float scale, double seconds) {
  return scaleTo(target, Vec2{scale, scale}, seconds);
}
inline auto scaleFrom(const TweenTarget& target, Vec2 scale, double seconds) {
  return scaleTo(target, scale, seconds).fromGoal();
}
inline auto scaleFrom(const TweenTarget& target, float scale, double seconds) {
  return scaleTo(target, scale, seconds).fromGoal();
}
inline auto scaleYTo(const TweenTarget& target, float scale, double seconds) {
  return tween::change<tween::OneAxis<tween::Scale, &Vec2::y>>(target, scale, seconds);
}

// ---- Position, as SceneObject::position() counts it: from the object's anchors

inline auto moveTo(const TweenTarget& target, Vec2 position, double seconds) {
  return tween::change<tween::Position>(target, position, seconds);
}
inline auto moveXTo(const TweenTarget& target, float x, double seconds) {
  return tween::change<tween::OneAxis<tween::Position, &Vec2::x>>(target, x, seconds);
}
inline auto moveYTo(const TweenTarget& target, float y, double seconds) {
  return tween::change<tween::OneAxis<tween::Position, &Vec2::y>>(target, y, seconds);
}
inline auto moveXFrom(const TweenTarget& target, float x, double seconds) {
  return moveXTo(target, x, seconds).fromGoal();
}
inline auto moveYFrom(const TweenTarget& target, float y, double seconds) {
  return moveYTo(target, y, seconds).fromGoal();
}

// ---- Position, as SceneObject::localPosition() counts it: from the parent's pivot

inline auto moveLocallyTo(const TweenTarget& target, Vec2 position, double seconds) {
  return tween::change<tween::LocalPosition>(target, position, seconds);
}
inline auto moveLocalYTo(const TweenTarget& target, float y, double seconds) {
  return tween::change<tween::OneAxis<tween::LocalPosition, &Vec2::y>>(target, y, seconds);
}

// ---- Shift: the distance at which the object is drawn from its position
//
// Use this to move an object in a layout, because the layout may set its position at any time.

inline auto shiftTo(const TweenTarget& target, Vec2 shift, double seconds) {
  return tween::change<tween::Shift>(target, shift, seconds);
}
inline auto shiftFrom(const TweenTarget& target, Vec2 shift, double seconds) {
  return shiftTo(target, shift, seconds).fromGoal();
}

// ---- Rotation, in degrees counter-clockwise

// Turns the shorter way: from 170 to -170 are 20 degrees.
inline auto turnTo(const TweenTarget& target, float degrees, double seconds) {
  return tween::change<tween::Turn>(target, degrees, seconds);
}
// Turns through all degrees, even if there is a shorter way: from 0 to -360 is a whole turn clockwise.
inline auto spinTo(const TweenTarget& target, float degrees, double seconds) {
  return tween::change<tween::Spin>(target, degrees, seconds);
}

// ---- Other values

inline auto tintTo(const Ref<Colored>& part, Color color, double seconds) {
  return tween::change<tween::Colour, Color, Colored>(part.get(), color, seconds);
}
inline auto fadeTo(const Ref<Colored>& part, float alpha, double seconds) {
  return tween::change<tween::Alpha, float, Colored>(part.get(), alpha, seconds);
}
// Changes the value of any component that has value() and setValue().
template <class T>
auto slideTo(const Ref<T>& slider, float value, double seconds) {
  return tween::change<tween::SliderValue<T>, float, T>(slider.get(), value, seconds);
}
// Changes a number from `start` to `goal`, and calls `set` with each value on the way. Ends when `owner` is
// destroyed.
Tween animateNumber(Object* owner, float start, float goal, double seconds, std::function<void(float)> set);

// ---- Swings, after which the object has the same scale or position as before

// Adds `by` to the object's scale, which then swings back, with `vibrations` half swings in a second. With the
// `elasticity` 1, it swings as far below its usual value as above it; with 0, never below.
Tween punchScale(const TweenTarget& target, Vec2 by, double seconds, int vibrations = 10, float elasticity = 1);

// Shakes the object by up to `strength`, with `vibrations` half swings in a second. Each half swing goes in
// the opposite direction of the last one, plus or minus `randomness` degrees. With `fadesOut`, the swings
// become smaller.
Tween shake(const TweenTarget& target, float strength, double seconds, int vibrations = 10, float randomness = 90,
            bool fadesOut = true);
