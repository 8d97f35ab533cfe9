// Shows a value out of a maximum, for example 3 of 10 pieces.
//
// There are two sliders, one above the other. When the value changes, one of them moves at once, so that the player
// sees the difference between the old value and the new one. Then OverallSlider moves the other one slowly:
//
//   bar->Init(10, true);
//   bar->SetValue(3);              // both sliders show 3
//   bar->ChangeValue(5);           // the lower slider jumps to 5
//   bar->OverallSlider();          // the upper slider follows slowly
//
// RunUp does all of this. For a loss it is the other way round: the upper slider jumps, and the lower one follows.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/fly_reciever.h"

class Label;
class Slider;

class ProgressBar : public IFlyReciever, public RunningText {
 public:
  COMPONENT(ProgressBar, IFlyReciever);

  // Sets the maximum, and moves both sliders to 0. With `isOneDefault` the sliders run from 0 to 1, which is what the
  // other functions expect. Otherwise they keep the range of the template.
  void Init(uint64_t maxValue, bool isOneDefault);
  void SetValueMax(uint64_t value);
  void SetMinValue(uint64_t value) { _minValue = value; }

  // Shows a value at once.
  void SetValue(uint64_t value);
  // Moves one slider, and prepares OverallSlider.
  void ChangeValue(uint64_t value);
  // Lets the other slider follow. `action` runs afterwards, or at once if there is nothing to follow.
  void OverallSlider(std::function<void()> action = {});
  // Ends this animation at once.
  void CompleteOverall();
  // Starts at `from` and runs up to `to`.
  void RunUp(uint64_t limit, uint64_t from, uint64_t to);

  // Shows how far the bar would get if `value` were added. The value itself doesn't change.
  void SetSliderOverallValue(uint64_t value);
  // Moves only the upper slider, by `value`.
  void AddSliderUp(uint64_t value);
  bool IsFullUpSlider() const;
  // Writes a number without moving the sliders. With `isRound`, zeros are left out: "12K" instead of "12.00K".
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
  FIELD(_overallTime, float) = 0.5f;  // seconds that the second slider takes
  FIELD(_overallPause, float) = 0.5f;  // seconds before it starts
  REQUIRED_FIELD(_upSlider, Ref<Slider>);  // drawn above the other one
  FIELD(_downSlider, Ref<Slider>);

  uint64_t _maxValue = 0, _lastValue = 0, _minValue = 0;
  float _lastPercent = 0;  // where a slider was moved last, from 0 to 1
  bool _isOverall = false;  // the second slider has to follow
  Tween _overall;  // the movement of the second slider
  std::function<void()> _overallAction;  // runs when this movement ends
};
