// Something that runs over game time: a change (changes.h) or a sequence of them (sequence.h).
//
//   scaleFrom(_icon, 0, 0.3).ease(Ease::back_out).delay(0.1).then([this] { shine(); });
//
// A tween starts by itself in the next frame. If you add it to a sequence, the sequence starts it instead. If its
// owner or the object that it changes is destroyed, the tween ends, and the callback of then() doesn't run.
//
// All copies of a Tween control the same animation. The animation also runs if you keep no copy.
#pragma once
#include "engine/motion/step.h"

constexpr int endless = -1;  // for repeat() and backAndForth()

// The object that a tween changes. You can pass a scene object, a component on it, or a reference to one of them.
// If the reference is null, the tween runs, but changes nothing.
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

class Tween {
 public:
  // Makes an empty Tween. play(), kill() and the other functions under "Control" do nothing. Don't call the
  // functions under "Settings", such as ease().
  Tween() = default;

  // ---- Settings
  //
  // Each function returns the tween, so that calls can be chained.

  // Sets how the speed changes on the way. The default is Ease::quad_out, or Ease::linear for a Sequence.
  auto ease(this auto self, Curve curve) {
    self.step_->curve = std::move(curve);
    return self;
  }
  // In a sequence, a negative delay starts the tween before the previous one has ended.
  auto delay(this auto self, double seconds) {
    self.step_->setDelay(seconds);
    return self;
  }
  auto repeat(this auto self, int rounds = endless) {
    self.setRounds(rounds, /*isBackAndForth=*/false);
    return self;
  }
  // Makes the tween run forwards and backwards in turn. Each direction counts as a round, so 2 rounds end at the
  // start value.
  auto backAndForth(this auto self, int rounds = endless) {
    self.setRounds(rounds, /*isBackAndForth=*/true);
    return self;
  }
  // Allows restart() after the tween has ended.
  auto keep(this auto self) {
    self.step_->isKept = true;
    return self;
  }
  // Ends the tween when `owner` is destroyed.
  auto ownedBy(this auto self, Object* owner) {
    self.step_->bindTo(owner);
    return self;
  }
  // Calls `whenDone` at the end, after all rounds.
  auto then(this auto self, std::function<void()> whenDone) {
    self.step_->whenDone = std::move(whenDone);
    return self;
  }

  // ---- Control

  auto pause(this auto self) {
    self.stop();
    return self;
  }
  void play() const;      // continues after pause()
  void restart() const;   // from its start values; does nothing after its end, unless keep() was called
  void complete() const;  // jumps to the end, with all callbacks on the way; does nothing if it is endless
  void kill() const;      // ends it where it is, without its callback
  void reset() const;     // goes back to its start values and ends there, without its callback

  bool isPlaying() const { return step_ && step_->state == tween::Step::running; }
  double length() const { return step_ ? step_->total() : 0; }  // seconds of all rounds, without the delay
  explicit operator bool() const { return step_ != nullptr; }

  // Waits for the end: `bool isDone = co_await tween;` is false if the tween was killed or if its object was
  // destroyed.
  auto operator co_await() const { return Wait(step_); }

  // ---- For changes.h and sequence.h, which create the tweens

  explicit Tween(Ptr<tween::Step> step);
  static Tween started(Ptr<tween::Step> step);  // adds the step to those that run in each frame

 protected:
  friend class Sequence;
  struct Wait : task::Wait {
    Ptr<tween::Step> step;
    static task::Queue& none();
    explicit Wait(Ptr<tween::Step> step) : task::Wait(step ? step->waiting : none()), step(std::move(step)) {}
    bool await_ready() const { return !step || step->state == tween::Step::over; }
    bool await_resume() const { return step && step->hasReachedEnd; }
  };

  void setRounds(int rounds, bool isBackAndForth) const;
  void stop() const;

  Ptr<tween::Step> step_;
};

// ---- Functions for all tweens that change `target`, except for tweens in sequences

namespace tween {
bool isRunning(const TweenTarget& target);
void completeAll(const TweenTarget& target);
void killAll(const TweenTarget& target);
void resetAll(const TweenTarget& target);
}  // namespace tween
