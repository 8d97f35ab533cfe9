// The implementation of tweens. Game code uses `Tween` (tween.h), which holds a Step.
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

namespace tween {
// Times that differ by less than this are the same moment.
constexpr double sameMoment = 1e-9;

// Something that runs over time: a change of a value, a callback, or a whole sequence. It can be shown at any of its
// times, also backwards. This base class changes nothing; it only calls `whenDone` at its end.
class Step {
 public:
  enum State {
    running,
    paused,
    placed,  // part of a sequence, which moves it
    over,
  };

  // ---- Settings

  double length = 0;            // seconds of one round
  double delay = 0;
  int rounds = 1;               // below 0: endless
  bool isBackAndForth = false;  // every second round runs backwards
  bool isKept = false;          // can be restarted after its end
  Curve curve;
  std::function<void()> whenDone;
  void setDelay(double seconds) {
    delay = seconds;
    time_ = -std::max(seconds, 0.0);
  }
  // The step ends with its owner, without calling `whenDone`.
  void bindTo(Object* owner) { owner_ = owner; }

  // ---- Progress

  State state = running;
  double startedAt = 0;  // in game time
  bool isDone = false;   // it has reached its end
  task::Queue waiting;   // coroutines that wait for its end

  Step() = default;
  Step(const Step&) = delete;
  virtual ~Step() = default;

  // Starts a step that isn't part of a sequence.
  void start();
  double total() const { return rounds < 0 ? HUGE_VAL : length * rounds; }  // seconds of all rounds
  double time() const { return time_; }  // below 0 during the delay

  // Shows the step at this time. At the end it calls `whenDone`. If a callback moves, kills or
  // restarts the step, that has precedence.
  void moveTo(double time);
  // Moves on to this time, but stops at every callback on the way, so that all of them run in the order of time.
  void passTo(double time);
  // Shows the values from before the start, and goes back to the beginning.
  void sendBack();
  // Stops a moveTo() that is under way: call it when a callback changes the step.
  virtual void interrupt() { ++moves_; }
  // Grows with every move and every interruption. If it has changed during a callback, the callback has interfered.
  unsigned moves() const { return moves_; }

  // ---- For derived classes to override

  // Returns the next time after `after` at which a callback runs, or HUGE_VAL if there is none.
  virtual double nextMoment(double after) const { return total() > after + sameMoment ? total() : HUGE_VAL; }
  virtual const SceneObject* target() const { return nullptr; }  // the object that it changes, if there is only one
  virtual bool hasTarget() const { return target(); }            // something that it changes still exists
  virtual bool isLost() const { return owner_.isGone(); }        // its owner or its target has been destroyed

 protected:
  virtual void show(int /*round*/, double /*timeInRound*/) {}
  virtual void showStart() {}

 private:
  double time_ = 0;
  unsigned moves_ = 0;
  Ref<Object> owner_;
};

// Changes a value from a start to a goal. A derived class says which value that is. Unless startFrom() was called, the
// start is the value that it finds when it begins.
template <class Value>
class Change : public Step {
 public:
  Change(Value goal, double seconds) : goal_(goal) {
    length = seconds;
    curve = Ease::quad_out;
  }

  // Sets the value to `start` at once, and begins there.
  void startFrom(Value start) {
    start_ = start;
    hasStart_ = true;
    write(start_);
  }
  // Swaps the ends: begins at the goal, and ends at the present value.
  void turnRound() {
    Value start = goal_;
    goal_ = read();
    startFrom(start);
  }
  // Makes the goal a difference from the start that the change finds.
  void addToStart() { isRelative_ = true; }

 protected:
  virtual Value read() const = 0;
  virtual void write(const Value& value) = 0;
  // May replace both ends by equal ones, such as 0 degrees by 360, in order to choose the way between them.
  virtual void chooseWay(Value& /*start*/, Value& /*goal*/) {}

  void show(int /*round*/, double time) override {
    if (!hasBegun_) {
      hasBegun_ = true;
      begin();
    }

    float share = length > 0 ? static_cast<float>(time / length) : 1;
    float progress = curve.at(share);
    write(progress == 1 ? goal_ : mix(start_, goal_, progress));
  }
  void showStart() override {
    if (hasStart_) write(start_);
  }

 private:
  void begin() {
    if (!hasStart_) {
      hasStart_ = true;
      start_ = read();
      if constexpr (requires { start_ + goal_; }) {
        if (isRelative_) goal_ = start_ + goal_;
      }
    }
    chooseWay(start_, goal_);
  }

  Value start_{}, goal_;
  bool hasStart_ = false;
  bool hasBegun_ = false;
  bool isRelative_ = false;
};
}  // namespace tween
