// The implementation of tweens. Game code uses `Tween` (tween.h), which holds a Step.
#pragma once
#include <functional>

#include "engine/core/color.h"
#include "engine/motion/curve.h"
#include "engine/scene/component.h"

namespace tween {
// Times that differ by less than this are the same moment.
constexpr double timeTolerance = 1e-9;
constexpr double never = HUGE_VAL;  // a time that isn't reached

// Something that runs over time: a change of a value, a callback, or a whole sequence. moveTo() can move it to
// any time, also backwards. This base class changes nothing; it only calls `whenDone` at its end.
class Step {
 public:
  enum State {
    running,
    paused,
    placed,  // part of a sequence, which moves it
    over,    // it has reached its end, or was ended early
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
  // Makes the step end when its owner is destroyed. `whenDone` isn't called then.
  void bindTo(Object* owner) { owner_ = owner; }

  // ---- Progress

  State state = running;
  double startedAt = 0;  // in game time
  bool hasReachedEnd = false;
  task::Queue waiting;   // coroutines that wait for its end

  Step() = default;
  Step(const Step&) = delete;
  virtual ~Step() = default;

  // Starts this step. Don't call this for a step in a sequence, because the sequence moves its steps itself.
  void start();
  double total() const { return rounds < 0 ? never : length * rounds; }  // seconds of all rounds
  double time() const { return time_; }  // below 0 during the delay
  bool hasBegun() const { return time_ > 0 || hasReachedEnd; }  // a callback has no length, so it ends at the time 0

  // Moves the step to this time. A Change then writes the value for this time. At the end of the step, calls
  // `whenDone`. Returns false if the step can't be moved further: it has ended, or a callback has moved, killed
  // or restarted it.
  bool moveTo(double time);
  // Moves the step forward to this time. Stops on the way at the time of each callback, so that callbacks run in
  // the right order.
  void passTo(double time);
  // Moves the step back to the time 0, and restores the values from before its start.
  void sendBack();
  // If moveTo() is running, makes it stop after the current callback.
  virtual void interrupt() { ++moveCount_; }
  // Returns how often moveTo() and interrupt() have been called. If the number has changed during a callback, the
  // callback has moved or ended the step.
  unsigned moveCount() const { return moveCount_; }

  // ---- For derived classes to override

  // Returns the next time after `after` at which passTo() must stop, because a callback runs. Returns `never` if
  // there is none.
  virtual double nextStop(double after) const { return total() > after + timeTolerance ? total() : never; }
  virtual const SceneObject* target() const { return nullptr; }  // the object that it changes, if there is only one
  virtual bool hasTarget() const { return target(); }            // something that it changes still exists
  virtual bool isLost() const { return owner_.isGone(); }        // its owner or its target has been destroyed

 protected:
  // Sets the property that the step changes, such as a position, to its value at this time of the round. If the
  // step runs back and forth, the time runs backwards in every second round.
  virtual void show(int /*round*/, double /*timeInRound*/) {}
  virtual void showStart() {}

 private:
  bool canMoveTo(double time) const;
  bool showAt(double time);
  void showRoundAt(double time);
  void finish();

  double time_ = 0;
  unsigned moveCount_ = 0;
  Ref<Object> owner_;
};

// Changes a value from a start to a goal. A derived class reads and writes the value. By default, the start is
// the current value when the change begins; startFrom() sets another one.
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
  // Runs the change backwards: sets the value to the goal at once, and then changes it back to its old value.
  void turnRound() {
    Value start = goal_;
    goal_ = read();
    startFrom(start);
  }
  // Adds the goal to the value at the start: from 5, a goal of 3 leads to 8.
  void addToStart() { isRelative_ = true; }

 protected:
  virtual Value read() const = 0;
  virtual void write(const Value& value) = 0;
  // Called when the change begins, so that a derived class can adjust the start and the goal. A rotation does this
  // to turn the shorter way: from 350 degrees to 0, it replaces the goal by 360.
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
