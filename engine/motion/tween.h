// Something that runs over game time: a change of one thing (changes.h) or a sequence of them (sequence.h).
//
//   scaleFrom(_icon, 0, 0.3).ease(Ease::back_out).delay(0.1).then([this] { shine(); });
//
// It starts by itself with the frame's next tweens; put into a sequence it follows that one. Copies are the same tween.
// One whose element or owner is destroyed ends silently: without its completion.
#pragma once
#include "engine/motion/step.h"

class Tween {
 public:
  Tween() = default;  // none: every operation does nothing
  explicit Tween(Ptr<tween::Step> step);
  static Tween started(Ptr<tween::Step> step);

  // How it runs; changes start with Ease::quad_out, sequences with Ease::linear.
  auto ease(this auto self, Curve curve) { return self.step_->curve = std::move(curve), self; }
  auto delay(this auto self, double seconds) {
    return self.step_->setDelay(seconds), self;
  }  // in a sequence also below 0
  auto repeat(this auto self, int rounds = endless) { return self.setRounds(rounds, false), self; }
  auto backAndForth(this auto self, int rounds = endless) {
    return self.setRounds(rounds, true), self;
  }  // each way is a round
  auto keep(this auto self) { return self.step_->isKept = true, self; }  // can be restarted after its end
  auto ownedBy(this auto self, Object* owner) { return self.step_->bindTo(owner), self; }
  auto then(this auto self, std::function<void()> whenDone) { return self.step_->whenDone = std::move(whenDone), self; }

  auto pause(this auto self) { return self.stop(), self; }
  void play() const;
  void restart() const;  // from its start values; nothing when it has been discarded
  void complete() const;  // to its end, with everything that happens on the way; an endless one goes on
  void kill() const;  // stays where it is, without its completion
  void reset() const;  // back to its start values, then killed

  bool isPlaying() const { return step_ && step_->state == tween::Step::running; }
  double length() const { return step_ ? step_->total() : 0; }
  explicit operator bool() const { return step_ != nullptr; }

  // Waits for its end: true when it came to it, false when it was killed or dropped.
  auto operator co_await() const { return Wait(step_); }

 protected:
  friend class Sequence;
  struct Wait : task::Wait {
    Ptr<tween::Step> step;
    static task::Queue& none();
    explicit Wait(Ptr<tween::Step> step) : task::Wait(step ? step->waiting : none()), step(std::move(step)) {}
    bool await_ready() const { return !step || step->state == tween::Step::over; }
    bool await_resume() const { return step && step->isDone; }
  };

  void setRounds(int rounds, bool isBackAndForth) const;
  void stop() const;

  Ptr<tween::Step> step_;
};

// All tweens of one element that stand on their own, not in a sequence.
namespace tween {
bool isRunning(const TweenTarget& target);
void completeAll(const TweenTarget& target);
void killAll(const TweenTarget& target);
void resetAll(const TweenTarget& target);
}  // namespace tween
