// A value out of a maximum on two bars, one over the other. A change shows at once on one of them (a gain behind, as a
// preview; a loss in front, leaving a trail), and OverallSlider lets the other catch up. Icons can fly into it.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/fly_reciever.h"

class Label;
class Slider;

class ProgressBar : public IFlyReciever, public RunningText {
 public:
  COMPONENT(ProgressBar, IFlyReciever);

  // Back to zero; SetValue follows. `isOneDefault`: the bars count shares from 0 to 1.
  void Init(uint64_t maxValue, bool isOneDefault);
  void SetValueMax(uint64_t value);
  void SetMinValue(uint64_t value) { _minValue = value; }

  void SetValue(uint64_t value);                           // both bars at once
  void ChangeValue(uint64_t value);                        // one bar; the other waits for OverallSlider
  // Lets the other bar catch up. The action runs in any case: at once when there is nothing to show.
  void OverallSlider(std::function<void()> action = {});
  void CompleteOverall();
  // All of that for a bar that counts up to `limit`; it stands still when both values are the same.
  void RunUp(uint64_t limit, uint64_t from, uint64_t to);

  // Shows how far the bar would get with `value` more.
  void SetSliderOverallValue(uint64_t value);
  void AddSliderUp(uint64_t value);
  bool IsFullUpSlider() const;
  void SetText(uint64_t value, bool isRound);

  void FlyStart(uint64_t) override {}
  void FlyAdd(uint64_t qty) override;
  void FlyStop() override {}

  void deactivated() override;
  void destroyed() override;

 private:
  float Percent(uint64_t value) const;
  void Slide(const Ref<Slider>& slider, float percent);
  void StopOverall();

  FIELD(valueText, Ref<Label>);
  FIELD(_maxValueText, Ref<Label>);
  FIELD(_overallProgressCurve, Curve) = Ease::cubic_out;
  FIELD(_overallTime, float) = 0.5f;                       // seconds
  FIELD(_overallPause, float) = 0.5f;                      // before the catch-up
  REQUIRED_FIELD(_upSlider, Ref<Slider>);
  FIELD(_downSlider, Ref<Slider>);

  uint64_t _maxValue = 0, _lastValue = 0, _minValue = 0;
  float _lastPercent = 0;                                  // last written to a bar
  bool _isOverall = false;                                 // a change waits for its catch-up
  Tween _overall;
  std::function<void()> _overallAction;
};
