#include "engine/motion/changes.h"

#include "engine/core/seed.h"

#include <random>

namespace tween {
namespace {
class Number : public Change<float> {
 public:
  Number(float start, float goal, double seconds, std::function<void(float)> set)
      : Change(goal, seconds), set_(std::move(set)) {
    startFrom(start);
  }

 protected:
  float read() const override { return 0; }
  void write(const float& value) override { set_(value); }

 private:
  std::function<void(float)> set_;
};

// Leaves the element's own value and comes back to it.
template <class Kind>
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
  virtual Vec2 offset(float share) const = 0;       // 0 at both ends

  void show(int, double time) override {
    if (!target_) return;
    if (!std::exchange(hasStarted_, true)) own_ = Kind::read(*target_);
    float share = length > 0 ? curve.at(static_cast<float>(time / length)) : 1;
    Kind::write(*target_, share == 1 ? own_ : own_ + offset(share));
  }
  void showStart() override {
    if (hasStarted_ && target_) Kind::write(*target_, own_);
  }
  float swings() const { return swings_; }

 private:
  Ref<SceneObject> target_;
  float swings_;
  Vec2 own_;
  bool hasStarted_ = false;
};

class Punch : public Swing<Scale> {
 public:
  Punch(const TweenTarget& target, Vec2 by, double seconds, int vibrations, float elasticity)
      : Swing(target, seconds, vibrations), by_(by), elasticity_(elasticity) {}

 protected:
  Vec2 offset(float share) const override {
    float wave = std::sin(share * swings() * static_cast<float>(M_PI)) * (1 - share);
    return by_ * (wave < 0 ? wave * elasticity_ : wave);
  }

 private:
  Vec2 by_;
  float elasticity_;
};

class Shake : public Swing<LocalPosition> {
 public:
  Shake(const TweenTarget& target, float strength, double seconds, int vibrations, float randomness, bool fadesOut)
      : Swing(target, seconds, vibrations),
        strength_(strength),
        randomness_(randomness),
        fadesOut_(fadesOut),
        seed_(freshSeed()) {}

 protected:
  Vec2 offset(float share) const override {
    float at = share * swings(), swing = std::floor(at);
    return mix(turningPoint(swing), turningPoint(swing + 1), at - swing);
  }

 private:
  // Where the swing of this number ends: across from the last one, more or less.
  Vec2 turningPoint(float swing) const {
    if (swing <= 0 || swing >= swings()) return {};
    auto number = static_cast<uint32_t>(swing);
    uint32_t dice = (seed_ + number) * 2654435761u;
    dice ^= dice >> 15;
    float stray = static_cast<float>(dice % 2001) / 1000 - 1;
    float reach = fadesOut_ ? strength_ * (1 - (swing - 1) / swings()) : strength_;
    return direction(static_cast<float>(seed_ % 360) + 180 * swing + stray * randomness_) * reach;
  }

  float strength_, randomness_;
  bool fadesOut_;
  uint32_t seed_;
};
}  // namespace
}  // namespace tween

Tween runNumber(Object* owner, float start, float goal, double seconds, std::function<void(float)> set) {
  return Tween::started(make<tween::Number>(start, goal, seconds, std::move(set))).ownedBy(owner);
}

Tween punchScale(const TweenTarget& target, Vec2 by, double seconds, int vibrations, float elasticity) {
  return Tween::started(make<tween::Punch>(target, by, seconds, vibrations, elasticity));
}

Tween shake(const TweenTarget& target, float strength, double seconds, int vibrations, float randomness,
            bool fadesOut) {
  return Tween::started(make<tween::Shake>(target, strength, seconds, vibrations, randomness, fadesOut));
}
