// The changes that tweens can make. "To" goes from the value that it finds when it begins to the given one; "From"
// jumps to the given value at once, waits there, and ends at the element's own. Both can be made more exact:
//
//   scaleTo(_text, 1.25f, 0.3).from(0.4f)          from one value to another, jumping to the first at once
//   moveYTo(_block, -8, 2).relative()              by -8 from where it stands
#pragma once
#include "engine/draw/colored.h"
#include "engine/motion/tween.h"

template <class Value>
class ChangeTween : public Tween {
 public:
  explicit ChangeTween(Ptr<tween::Change<Value>> change) : Tween(started(std::move(change))) {}

  ChangeTween from(Value start) const { return change().startFrom(start), *this; }
  ChangeTween from(float start) const
    requires std::same_as<Value, Vec2>
  {
    return from(Vec2{start, start});
  }
  ChangeTween fromGoal() const { return change().turnRound(), *this; }       // from the given value to its own
  ChangeTween relative() const { return change().addToStart(), *this; }

 private:
  tween::Change<Value>& change() const { return static_cast<tween::Change<Value>&>(*step_); }
};

namespace tween {
// What each kind of change reads and writes: a value of a scene object, or of a component.
struct Scale {
  static Vec2 read(const SceneObject& object) { return object.scale(); }
  static void write(SceneObject& object, Vec2 scale) { object.setScale(scale); }
};
struct Position {
  static Vec2 read(const SceneObject& object) { return object.position(); }
  static void write(SceneObject& object, Vec2 position) { object.setPosition(position); }
};
struct LocalPosition {
  static Vec2 read(const SceneObject& object) { return object.localPosition(); }
  static void write(SceneObject& object, Vec2 position) { object.setLocalPosition(position); }
};
struct Shift {
  static Vec2 read(const SceneObject& object) { return object.shift(); }
  static void write(SceneObject& object, Vec2 shift) { object.setShift(shift); }
};
// One of both numbers.
template <class Kind, float Vec2::* axis>
struct Only {
  static float read(const SceneObject& object) { return Kind::read(object).*axis; }
  static void write(SceneObject& object, float value) {
    Vec2 both = Kind::read(object);
    both.*axis = value;
    Kind::write(object, both);
  }
};
// The shortest way round.
struct Turn {
  static float read(const SceneObject& object) { return object.rotation(); }
  static void write(SceneObject& object, float degrees) { object.setRotation(degrees); }
  static void chooseWay(float& start, float& goal) { goal = start + std::remainder(goal - start, 360.f); }
};
// All the way: to -360 is a whole turn clockwise.
struct Spin : Turn {
  static void chooseWay(float& start, float&) { start = std::remainder(start, 360.f); }
};
struct Colour {
  static Color read(const Colored& part) { return part.color(); }
  static void write(Colored& part, const Color& color) { part.setColor(color); }
};
struct Alpha {
  static float read(const Colored& part) { return part.alpha(); }
  static void write(Colored& part, float alpha) { part.setAlpha(alpha); }
};
template <class Slider>
struct SliderValue {
  static float read(const Slider& slider) { return slider.value(); }
  static void write(Slider& slider, float value) { slider.setValue(value); }
};

inline const SceneObject* objectOf(const SceneObject* object) { return object; }
inline const SceneObject* objectOf(const Component* component) { return component ? &component->object() : nullptr; }

template <class Kind, class Target, class Value>
class ChangeOf : public Change<Value> {
 public:
  ChangeOf(Target* target, Value goal, double seconds) : Change<Value>(goal, seconds), target_(target) {}
  const SceneObject* target() const override { return objectOf(target_.get()); }
  bool isLost() const override { return target_.isGone() || Step::isLost(); }

 protected:
  Value read() const override { return target_ ? Kind::read(*target_) : Value{}; }
  void write(const Value& value) override {
    if (target_) Kind::write(*target_, value);
  }
  void chooseWay(Value& start, Value& goal) override {
    if constexpr (requires { Kind::chooseWay(start, goal); }) Kind::chooseWay(start, goal);
  }

 private:
  Ref<Target> target_;
};

template <class Kind, class Value, class Target = SceneObject>
ChangeTween<Value> change(std::type_identity_t<Target>* target, Value goal, double seconds) {
  return ChangeTween<Value>(make<ChangeOf<Kind, Target, Value>>(target, goal, seconds));
}
}  // namespace tween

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
  return tween::change<tween::Only<tween::Scale, &Vec2::y>>(target, scale, seconds);
}

// The position as its anchors count it.
inline auto moveTo(const TweenTarget& target, Vec2 position, double seconds) {
  return tween::change<tween::Position>(target, position, seconds);
}
inline auto moveXTo(const TweenTarget& target, float x, double seconds) {
  return tween::change<tween::Only<tween::Position, &Vec2::x>>(target, x, seconds);
}
inline auto moveYTo(const TweenTarget& target, float y, double seconds) {
  return tween::change<tween::Only<tween::Position, &Vec2::y>>(target, y, seconds);
}
inline auto moveXFrom(const TweenTarget& target, float x, double seconds) {
  return moveXTo(target, x, seconds).fromGoal();
}
inline auto moveYFrom(const TweenTarget& target, float y, double seconds) {
  return moveYTo(target, y, seconds).fromGoal();
}

// For what a layout places: beside that place, wherever it is by then.
inline auto shiftTo(const TweenTarget& target, Vec2 shift, double seconds) {
  return tween::change<tween::Shift>(target, shift, seconds);
}
inline auto shiftFrom(const TweenTarget& target, Vec2 shift, double seconds) {
  return shiftTo(target, shift, seconds).fromGoal();
}

// The position seen from the parent's pivot, and the one in the world.
inline auto moveLocallyTo(const TweenTarget& target, Vec2 position, double seconds) {
  return tween::change<tween::LocalPosition>(target, position, seconds);
}
inline auto moveLocalYTo(const TweenTarget& target, float y, double seconds) {
  return tween::change<tween::Only<tween::LocalPosition, &Vec2::y>>(target, y, seconds);
}

inline auto turnTo(const TweenTarget& target, float degrees, double seconds) {
  return tween::change<tween::Turn>(target, degrees, seconds);
}
inline auto spinTo(const TweenTarget& target, float degrees, double seconds) {
  return tween::change<tween::Spin>(target, degrees, seconds);
}

inline auto tintTo(const Ref<Colored>& part, Color color, double seconds) {
  return tween::change<tween::Colour, Color, Colored>(part.get(), color, seconds);
}
inline auto fadeTo(const Ref<Colored>& part, float alpha, double seconds) {
  return tween::change<tween::Alpha, float, Colored>(part.get(), alpha, seconds);
}
// Anything with value() and setValue().
template <class T>
auto slideTo(const Ref<T>& slider, float value, double seconds) {
  return tween::change<tween::SliderValue<T>, float, T>(slider.get(), value, seconds);
}

// Any number: `set` gets every value on the way from `start` to `goal`. Ends with its owner.
Tween runNumber(Object* owner, float start, float goal, double seconds, std::function<void(float)> set);

// Springs out by this scale and swings back to its own, `vibrations` half swings in a second. Elasticity tells how far
// it swings to the other side: 0 not at all, 1 as far.
Tween punchScale(const TweenTarget& target, Vec2 by, double seconds, int vibrations = 10, float elasticity = 1);

// Shakes its place by up to `strength`. Randomness is how many degrees a swing may leave the line of the last one.
Tween shake(const TweenTarget& target, float strength, double seconds, int vibrations = 10, float randomness = 90,
            bool fadesOut = true);
