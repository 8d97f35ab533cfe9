// The changes that tweens can make. "To" goes from the value that it finds when it begins to the given one; "From" jumps to
// the given value at once, waits there, and ends at the element's own. Both can be made more exact:
//
//   scaleTo(_text, 1.25f, 0.3).from(0.4f)          from one value to another, jumping to the first at once
//   moveYTo(_block, -8, 2).relative()              by -8 from where it stands
#pragma once
#include "engine/motion/tween.h"

template <class Value>
class ChangeTween : public Tween {
 public:
  explicit ChangeTween(Ptr<tween::Change<Value>> change) : Tween(started(std::move(change))) {}

  ChangeTween from(Value start) const { return change().startFrom(start), *this; }
  ChangeTween from(float start) const requires std::same_as<Value, Vec2> { return from(Vec2{start, start}); }
  ChangeTween fromGoal() const { return change().turnRound(), *this; }       // from the given value to its own
  ChangeTween relative() const { return change().addToStart(), *this; }

 private:
  tween::Change<Value>& change() const { return static_cast<tween::Change<Value>&>(*step_); }
};

namespace tween {
// What each kind of change reads and writes.
struct Scale {
  using Value = Vec2;
  static Vec2 read(const SceneObject& object) { return object.scale(); }
  static void write(SceneObject& object, Vec2 scale) { object.setScale(scale); }
};
struct ScaleX {
  using Value = float;
  static float read(const SceneObject& object) { return object.scale().x; }
  static void write(SceneObject& object, float x) { object.setScale({x, object.scale().y}); }
};
struct ScaleY {
  using Value = float;
  static float read(const SceneObject& object) { return object.scale().y; }
  static void write(SceneObject& object, float y) { object.setScale({object.scale().x, y}); }
};
struct Position {
  using Value = Vec2;
  static Vec2 read(const SceneObject& object) { return object.position(); }
  static void write(SceneObject& object, Vec2 position) { object.setPosition(position); }
};
struct PositionX {
  using Value = float;
  static float read(const SceneObject& object) { return object.position().x; }
  static void write(SceneObject& object, float x) { object.setPosition({x, object.position().y}); }
};
struct PositionY {
  using Value = float;
  static float read(const SceneObject& object) { return object.position().y; }
  static void write(SceneObject& object, float y) { object.setPosition({object.position().x, y}); }
};
struct LocalPosition {
  using Value = Vec2;
  static Vec2 read(const SceneObject& object) { return object.localPosition(); }
  static void write(SceneObject& object, Vec2 position) { object.setLocalPosition(position); }
};
struct LocalX {
  using Value = float;
  static float read(const SceneObject& object) { return object.localPosition().x; }
  static void write(SceneObject& object, float x) { object.setLocalPosition({x, object.localPosition().y}); }
};
struct LocalY {
  using Value = float;
  static float read(const SceneObject& object) { return object.localPosition().y; }
  static void write(SceneObject& object, float y) { object.setLocalPosition({object.localPosition().x, y}); }
};
struct WorldPosition {
  using Value = Vec2;
  static Vec2 read(const SceneObject& object) { return object.worldPosition(); }
  static void write(SceneObject& object, Vec2 position) { object.setWorldPosition(position); }
};
// The shortest way round.
struct Turn {
  using Value = float;
  static float read(const SceneObject& object) { return object.rotation(); }
  static void write(SceneObject& object, float degrees) { object.setRotation(degrees); }
  static void chooseWay(float& start, float& goal) { goal = start + std::remainder(goal - start, 360.f); }
};
// All the way: to -360 is a whole turn clockwise.
struct Spin : Turn {
  static void chooseWay(float& start, float&) { start = std::remainder(start, 360.f); }
};

template <class Kind>
class ChangeOf : public Change<typename Kind::Value> {
  using Value = typename Kind::Value;

 public:
  ChangeOf(const TweenTarget& target, Value goal, double seconds)
      : Change<Value>(goal, seconds), target_(target.object), hadTarget_(target_) {}
  const SceneObject* target() const override { return target_.get(); }
  bool isLost() const override { return (hadTarget_ && !target_) || Step::isLost(); }

 protected:
  Value read() const override { return target_ ? Kind::read(*target_) : Value{}; }
  void write(const Value& value) override {
    if (target_) Kind::write(*target_, value);
  }
  void chooseWay(Value& start, Value& goal) override {
    if constexpr (requires { Kind::chooseWay(start, goal); }) Kind::chooseWay(start, goal);
  }

 private:
  Ref<SceneObject> target_;
  bool hadTarget_;
};

template <class Kind>
ChangeTween<typename Kind::Value> change(const TweenTarget& target, typename Kind::Value goal, double seconds) {
  return ChangeTween<typename Kind::Value>(make<ChangeOf<Kind>>(target, goal, seconds));
}

// One value of a component: its colour, what a slider shows.
template <class T, class Value>
class PartChange : public Change<Value> {
 public:
  using Read = Value (*)(const T&);
  using Write = void (*)(T&, const Value&);
  PartChange(const Ref<T>& part, Value goal, double seconds, Read read, Write write)
      : Change<Value>(goal, seconds), part_(part), hadPart_(part_), read_(read), write_(write) {}
  const SceneObject* target() const override { return part_ ? &part_->object() : nullptr; }
  bool isLost() const override { return (hadPart_ && !part_) || Step::isLost(); }

 protected:
  Value read() const override { return part_ ? read_(*part_) : Value{}; }
  void write(const Value& value) override {
    if (part_) write_(*part_, value);
  }

 private:
  Ref<T> part_;
  bool hadPart_;
  Read read_;
  Write write_;
};
}  // namespace tween

inline auto scaleTo(const TweenTarget& target, Vec2 scale, double seconds) { return tween::change<tween::Scale>(target, scale, seconds); }
inline auto scaleTo(const TweenTarget& target, float scale, double seconds) { return scaleTo(target, Vec2{scale, scale}, seconds); }
inline auto scaleFrom(const TweenTarget& target, Vec2 scale, double seconds) { return scaleTo(target, scale, seconds).fromGoal(); }
inline auto scaleFrom(const TweenTarget& target, float scale, double seconds) { return scaleTo(target, scale, seconds).fromGoal(); }
inline auto scaleXTo(const TweenTarget& target, float scale, double seconds) { return tween::change<tween::ScaleX>(target, scale, seconds); }
inline auto scaleYTo(const TweenTarget& target, float scale, double seconds) { return tween::change<tween::ScaleY>(target, scale, seconds); }

// The position as its anchors count it.
inline auto moveTo(const TweenTarget& target, Vec2 position, double seconds) { return tween::change<tween::Position>(target, position, seconds); }
inline auto moveXTo(const TweenTarget& target, float x, double seconds) { return tween::change<tween::PositionX>(target, x, seconds); }
inline auto moveYTo(const TweenTarget& target, float y, double seconds) { return tween::change<tween::PositionY>(target, y, seconds); }
inline auto moveFrom(const TweenTarget& target, Vec2 position, double seconds) { return moveTo(target, position, seconds).fromGoal(); }
inline auto moveXFrom(const TweenTarget& target, float x, double seconds) { return moveXTo(target, x, seconds).fromGoal(); }
inline auto moveYFrom(const TweenTarget& target, float y, double seconds) { return moveYTo(target, y, seconds).fromGoal(); }

// The position seen from the parent's pivot, and the one in the world.
inline auto moveLocallyTo(const TweenTarget& target, Vec2 position, double seconds) { return tween::change<tween::LocalPosition>(target, position, seconds); }
inline auto moveLocalXTo(const TweenTarget& target, float x, double seconds) { return tween::change<tween::LocalX>(target, x, seconds); }
inline auto moveLocalYTo(const TweenTarget& target, float y, double seconds) { return tween::change<tween::LocalY>(target, y, seconds); }
inline auto flyTo(const TweenTarget& target, Vec2 worldPosition, double seconds) { return tween::change<tween::WorldPosition>(target, worldPosition, seconds); }

inline auto turnTo(const TweenTarget& target, float degrees, double seconds) { return tween::change<tween::Turn>(target, degrees, seconds); }
inline auto spinTo(const TweenTarget& target, float degrees, double seconds) { return tween::change<tween::Spin>(target, degrees, seconds); }

// Anything with color() and setColor().
template <class T>
auto tintTo(const Ref<T>& part, Color color, double seconds) {
  return ChangeTween<Color>(make<tween::PartChange<T, Color>>(part, color, seconds, [](const T& part) -> Color { return part.color(); },
                                                              [](T& part, const Color& color) { part.setColor(color); }));
}
template <class T>
auto fadeTo(const Ref<T>& part, float alpha, double seconds) {
  return ChangeTween<float>(make<tween::PartChange<T, float>>(part, alpha, seconds, [](const T& part) -> float { return part.color().a; },
                                                              [](T& part, const float& alpha) { part.setColor(part.color().withAlpha(alpha)); }));
}
// Anything with value() and setValue().
template <class T>
auto slideTo(const Ref<T>& slider, float value, double seconds) {
  return ChangeTween<float>(make<tween::PartChange<T, float>>(slider, value, seconds, [](const T& slider) -> float { return slider.value(); },
                                                              [](T& slider, const float& value) { slider.setValue(value); }));
}

// Any number: `set` gets every value on the way from `start` to `goal`. Ends with its owner.
Tween runNumber(Object* owner, float start, float goal, double seconds, std::function<void(float)> set);

// Springs out by this scale and swings back to its own, `vibrations` half swings in a second. Elasticity tells how far it
// swings to the other side: 0 not at all, 1 as far.
Tween punchScale(const TweenTarget& target, Vec2 by, double seconds, int vibrations = 10, float elasticity = 1);

// Shakes its place by up to `strength`. Randomness is how many degrees a swing may leave the line of the last one.
Tween shake(const TweenTarget& target, float strength, double seconds, int vibrations = 10, float randomness = 90, bool fadesOut = true);
