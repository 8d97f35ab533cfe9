// The inside of a tween: something with a length that can be shown at any of its times. Game code holds `Tween`s.
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

constexpr int endless = -1;

// What a tween changes: a scene object, or the one under a component. It may be missing; then nothing is changed.
class TweenTarget {
 public:
  TweenTarget(SceneObject& object) : object_(&object) {}
  TweenTarget(const Ref<SceneObject>& object) : object_(object.get()) {}
  TweenTarget(Component& component) : object_(&component.object()) {}
  template <std::derived_from<Component> T>
  TweenTarget(const Ref<T>& component) : object_(component ? &component->object() : nullptr) {}

  operator SceneObject*() const { return object_; }

 private:
  SceneObject* object_;
};

namespace tween {
// Moments closer than this are the same.
constexpr double sameMoment = 1e-9;

class Step {
 public:
  enum State {
    running,
    paused,
    placed,        // part of a sequence, which moves it
    over,
  };

  double length = 0;                 // seconds of one round
  double delay = 0;
  int rounds = 1;
  bool isBackAndForth = false;
  bool isKept = false;
  Curve curve;
  std::function<void()> whenDone;

  State state = running;
  double startedAt = 0;              // game time; the frame in which a tween starts doesn't move it yet
  bool isDone = false;               // it came to its end
  task::Queue waiting;

  Step() = default;
  Step(const Step&) = delete;
  virtual ~Step() = default;

  void bindTo(Object* owner) { owner_ = owner; }       // ends silently with it
  void start();                      // as one that stands on its own
  void setDelay(double seconds) { delay = seconds, time_ = -std::max(seconds, 0.0); }
  double total() const { return rounds < 0 ? HUGE_VAL : length * rounds; }
  double time() const { return time_; }
  unsigned moves() const { return moves_; }

  // Shows the step at this time. What its callbacks do to it meanwhile wins.
  void moveTo(double time);
  // Moves on in pieces, so that everything that happens on the way happens in the order of time.
  void passTo(double time);
  // To its start values and its beginning.
  void sendBack();
  // Whatever moves it at this moment stops doing so.
  virtual void interrupt() { ++moves_; }

  virtual double nextMoment(double after) const { return total() > after + sameMoment ? total() : HUGE_VAL; }
  virtual const SceneObject* target() const { return nullptr; }
  virtual bool hasTarget() const { return target(); }              // something that it changes still exists
  virtual bool isLost() const { return owner_.isGone(); }  // its owner or all that it changes has been destroyed

 protected:
  virtual void show(int, double) {}  // the round and the time within it
  virtual void showStart() {}

 private:
  double time_ = 0;
  unsigned moves_ = 0;
  Ref<Object> owner_;
};

// Goes from one value to another.
template <class Value>
class Change : public Step {
 public:
  Change(Value goal, double seconds) : goal_(goal) {
    length = seconds;
    curve = Ease::quad_out;
  }

  // Starts at its goal instead and ends at the value of now.
  void turnRound() {
    Value start = goal_;
    goal_ = read();
    startFrom(start);
  }
  void startFrom(Value start) {
    start_ = start;
    hasStart_ = true;
    write(start_);
  }
  void addToStart() { isRelative_ = true; }

 protected:
  virtual Value read() const = 0;
  virtual void write(const Value& value) = 0;
  virtual void chooseWay(Value& /*start*/, Value& /*goal*/) {}

  void show(int, double time) override {
    if (!std::exchange(hasBegun_, true)) begin();
    float share = length > 0 ? static_cast<float>(time / length) : 1;
    share = curve.at(share);
    write(share == 1 ? goal_ : mix(start_, goal_, share));
  }
  void showStart() override {
    if (hasStart_) write(start_);
  }

 private:
  void begin() {
    if (!std::exchange(hasStart_, true)) {
      start_ = read();
      if constexpr (requires { start_ + goal_; })
        if (isRelative_) goal_ = start_ + goal_;
    }
    chooseWay(start_, goal_);
  }

  Value start_{}, goal_;
  bool hasStart_ = false, hasBegun_ = false;
  bool isRelative_ = false;
};
}  // namespace tween
