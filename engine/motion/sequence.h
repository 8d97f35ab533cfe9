// Tweens, pauses and callbacks on one time axis:
//
//   _intro = Sequence(this)
//                .append(scaleFrom(_background, 8, 0.3).ease(Ease::expo_out))
//                .append(moveYFrom(_icon, 1200, 0.5).delay(-0.1).ease(Ease::bounce_out))
//                .call([this] { spin(); })
//                .keep();
//
// A step's delay moves its start, below 0 into what came before. An empty sequence ends with the next tweens.
#pragma once
#include "engine/motion/tween.h"

namespace tween {
class Timeline : public Step {
 public:
  void add(Ptr<Step> step, double at);
  double lastStart() const { return lastStart_; }
  void append(Ptr<Step> step);

  void interrupt() override;
  double nextMoment(double after) const override;
  bool isLost() const override;
  bool hasTarget() const override;

 protected:
  void show(int round, double time) override;
  void showStart() override;

 private:
  struct Place {
    double start;
    Ptr<Step> step;
  };
  bool moveForward(double time);      // false when a callback has changed the sequence
  void moveBack(double time);

  List<Place> places_;                // in the order of their start
  double lastStart_ = 0;              // of the step appended last
  double shown_ = 0;
  int round_ = 0;
};
}  // namespace tween

class Sequence : public Tween {
 public:
  // Ends silently with its owner; without one it goes on as long as any of its elements exists.
  explicit Sequence(Object* owner);

  Sequence append(Tween tween) const;                     // at the end of what is there
  Sequence join(Tween tween) const;                       // at the start of the one appended last
  Sequence insert(double at, Tween tween) const;
  Sequence interval(double seconds) const;
  Sequence call(std::function<void()> callback) const;    // at the end of what is there
  Sequence callAt(double at, std::function<void()> callback) const;

 private:
  tween::Timeline& timeline() const { return static_cast<tween::Timeline&>(*step_); }
};
