// Plays tweens, pauses and callbacks one after the other, or at the same time:
//
//   _intro = Sequence(this)
//                .append(scaleFrom(_background, 8, 0.3).ease(Ease::expo_out))
//                .append(moveYFrom(_icon, 1200, 0.5).delay(-0.1).ease(Ease::bounce_out))
//                .call([this] { spin(); })
//                .keep();
//
// A negative delay starts a tween earlier. Here the icon starts 0.1 seconds before the background has reached its
// size.
#pragma once
#include "engine/motion/tween.h"

namespace tween {
// The implementation of Sequence: its steps, each with its start. Game code only needs the class Sequence below.
class Timeline : public Step {
 public:
  void add(Ptr<Step> step, double at);
  void append(Ptr<Step> step);
  double lastStart() const { return lastStart_; }

  void interrupt() override;
  double nextCallbackTime(double after) const override;
  bool isLost() const override;
  bool hasTarget() const override;

 protected:
  void show(int round, double time) override;
  void showStart() override;

 private:
  struct Entry {
    double start;
    Ptr<Step> step;
  };
  double nextCallbackTimeInRound(double after) const;
  bool moveForward(double time);
  void moveBack(double time);
  void sendStepsBack();

  List<Entry> entries_;   // in the order of their start
  double lastStart_ = 0;  // the start of the step that was appended last
  double shownTime_ = 0;  // within the round
  int shownRound_ = 0;
};
}  // namespace tween

class Sequence : public Tween {
 public:
  // When the owner is destroyed, the sequence ends and calls no further callbacks. Without an owner, it ends when
  // all objects that it changes have been destroyed.
  explicit Sequence(Object* owner);

  Sequence append(Tween tween) const;                   // starts when everything before has ended
  Sequence join(Tween tween) const;                     // starts together with the tween that was appended last
  Sequence insert(double at, Tween tween) const;        // starts at this time of the sequence
  Sequence interval(double seconds) const;              // adds a pause at the end
  Sequence call(std::function<void()> callback) const;  // runs when everything before has ended
  Sequence callAt(double at, std::function<void()> callback) const;

 private:
  tween::Timeline& timeline() const { return static_cast<tween::Timeline&>(*step_); }
};
