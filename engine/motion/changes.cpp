#include "engine/motion/changes.h"

#include "engine/core/seed.h"

#include <random>

namespace tween {
namespace {
// Changes a number, and calls a function with each value on the way.
class Number : public Change<float> {
 public:
  Number(float start, float goal, double seconds, std::function<void(float)> set)
      : Change(goal, seconds), set_(std::move(set)) {
    startFrom(start);
  }

 protected:
  float read() const override { return 0; }  // never used, since the start is given
  void write(const float& value) override { set_(value); }

 private:
  std::function<void(float)> set_;
};

// Moves a property of the target away from its value and back to it.
template <class Property>
class Swing : public Step {
 public:
  Swing(const TweenTarget& target, double seconds, int vibrations)
      : target_(target), swings_(std::max(2.f, std::floor(static_cast<float>(vibrations * seconds)))) {
    length = seconds;
    curve = Ease::quad_out;
  }
  const SceneObject* target() const override { return target_.get(); }
  bool isLost() const override { return target_.isGone() || Step::isLost(); }

 protected:
  // Returns how much the property differs from the value that it had before the swing. `share` is the part of the
  // time that has passed, from 0 to 1. At 1, the result must be 0.
  virtual Vec2 offset(float share) const = 0;

  float swings() const { return swings_; }

  void show(int /*round*/, double time) override {
    if (!target_) return;
    if (!hasStarted_) {
      hasStarted_ = true;
      valueBefore_ = Property::read(*target_);
    }

    float share = length > 0 ? curve.at(static_cast<float>(time / length)) : 1;
    bool isOver = share == 1;
    Property::write(*target_, isOver ? valueBefore_ : valueBefore_ + offset(share));
  }
  void showStart() override {
    if (hasStarted_ && target_) Property::write(*target_, valueBefore_);
  }

 private:
  Ref<SceneObject> target_;
  float swings_;  // how often it swings to one side, during the whole time
  Vec2 valueBefore_;
  bool hasStarted_ = false;
};

// Lets the object's scale swing around its usual value.
class Punch : public Swing<Scale> {
 public:
  Punch(const TweenTarget& target, Vec2 by, double seconds, int vibrations, float elasticity)
      : Swing(target, seconds, vibrations), by_(by), elasticity_(elasticity) {}

 protected:
  // Returns a point of a sine wave that becomes weaker. While the wave is below 0, the object is smaller than
  // usual. With an elasticity of 0, this never happens.
  Vec2 offset(float share) const override {
    float wave = std::sin(share * swings() * static_cast<float>(M_PI)) * (1 - share);
    if (wave < 0) wave *= elasticity_;
    return by_ * wave;
  }

 private:
  Vec2 by_;
  float elasticity_;
};

// Shakes the object around its place. The object moves in straight lines from one random point to the next, which
// lies roughly on the opposite side.
class Shake : public Swing<LocalPosition> {
 public:
  Shake(const TweenTarget& target, float strength, double seconds, int vibrations, float randomness, bool fadesOut)
      : Swing(target, seconds, vibrations),
        strength_(strength),
        randomness_(randomness),
        fadesOut_(fadesOut),
        seed_(newRandomSeed()) {}

 protected:
  Vec2 offset(float share) const override {
    float position = share * swings();
    float swing = std::floor(position);
    return mix(turningPoint(swing), turningPoint(swing + 1), position - swing);
  }

 private:
  // Returns the point where a swing ends. It is on the opposite side of the previous one, with a
  // random deviation.
  Vec2 turningPoint(float swing) const {
    bool isAtRest = swing <= 0 || swing >= swings();
    if (isAtRest) return {};

    float deviation = randomFor(static_cast<uint32_t>(swing)) * randomness_;
    float angle = static_cast<float>(seed_ % 360) + 180 * swing + deviation;
    float reach = fadesOut_ ? strength_ * (1 - (swing - 1) / swings()) : strength_;
    return direction(angle) * reach;
  }

  // Returns a random number from -1 to 1 for each swing. It must be the same in every frame of this swing, or the
  // object would jump.
  float randomFor(uint32_t swing) const {
    constexpr uint32_t largeOddNumber = 2654435761;  // spreads the bits of neighbouring numbers
    uint32_t hash = (seed_ + swing) * largeOddNumber;
    hash ^= hash >> 15;
    return static_cast<float>(hash % 2001) / 1000 - 1;
  }

  float strength_, randomness_;
  bool fadesOut_;
  uint32_t seed_;
};
}  // namespace
}  // namespace tween

Tween animateNumber(Object* owner, float start, float goal, double seconds, std::function<void(float)> set) {
  return Tween::started(make<tween::Number>(start, goal, seconds, std::move(set))).ownedBy(owner);
}

Tween punchScale(const TweenTarget& target, Vec2 by, double seconds, int vibrations, float elasticity) {
  return Tween::started(make<tween::Punch>(target, by, seconds, vibrations, elasticity));
}

Tween shake(const TweenTarget& target, float strength, double seconds, int vibrations, float randomness,
            bool fadesOut) {
  return Tween::started(make<tween::Shake>(target, strength, seconds, vibrations, randomness, fadesOut));
}
