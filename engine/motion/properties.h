// The properties of objects and components that tweens can change. Game code uses the functions in changes.h.
//
// To add a property, write a struct with read() and write(), and a function in changes.h that passes it to
// tween::change().
#pragma once
#include "engine/draw/colored.h"
#include "engine/motion/step.h"

namespace tween {
// ---- How each property is read and written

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
// One coordinate of a property, such as the x of a position.
template <class Property, float Vec2::* axis>
struct OneAxis {
  static float read(const SceneObject& object) { return Property::read(object).*axis; }
  static void write(SceneObject& object, float value) {
    Vec2 both = Property::read(object);
    both.*axis = value;
    Property::write(object, both);
  }
};
// A rotation that turns the shorter way. chooseWay() sets the goal so that the change takes this way: from 350
// degrees to 0, the goal becomes 360.
struct Turn {
  static float read(const SceneObject& object) { return object.rotation(); }
  static void write(SceneObject& object, float degrees) { object.setRotation(degrees); }
  static void chooseWay(float& start, float& goal) { goal = start + std::remainder(goal - start, 360.f); }
};
// A rotation that can turn several times: a goal of 720 degrees is two whole turns. If the object has turned
// before, it may start at 360 degrees. chooseWay() then sets the start to 0, so that the object still makes both
// turns.
struct Spin : Turn {
  static void chooseWay(float& start, float& /*goal*/) { start = std::remainder(start, 360.f); }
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

// ---- The change of a property

inline const SceneObject* objectOf(const SceneObject* object) { return object; }
inline const SceneObject* objectOf(const Component* component) { return component ? &component->object() : nullptr; }

// Changes one property of a scene object or of a component.
template <class Property, class Target, class Value>
class PropertyChange : public Change<Value> {
 public:
  PropertyChange(Target* target, Value goal, double seconds) : Change<Value>(goal, seconds), target_(target) {}
  const SceneObject* target() const override { return objectOf(target_.get()); }
  bool isLost() const override { return target_.isGone() || Step::isLost(); }

 protected:
  Value read() const override { return target_ ? Property::read(*target_) : Value{}; }
  void write(const Value& value) override {
    if (target_) Property::write(*target_, value);
  }
  void chooseWay(Value& start, Value& goal) override {
    if constexpr (requires { Property::chooseWay(start, goal); }) Property::chooseWay(start, goal);
  }

 private:
  Ref<Target> target_;
};
}  // namespace tween
