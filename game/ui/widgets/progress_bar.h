// Shows a value out of a maximum, for example 3 of 10 pieces.
//
// The bar has two sliders, and the upper one is drawn over the lower one. When the value changes, one slider
// jumps to the new value and the other one stays, so that the player sees the difference. Then the other slider
// follows slowly. In the names of functions, "Overall" means this slider that follows:
//
//   bar->Init(10, true);
//   bar->SetValue(3);              // both sliders show 3
//   bar->ChangeValue(5);           // the lower slider jumps to 5
//   bar->OverallSlider();          // the upper slider follows slowly
//
// RunUp does all four steps. If the value becomes smaller, the upper slider jumps, and the lower
// one follows slowly.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/fly_reciever.h"

class Label;
class Slider;

class ProgressBar : public IFlyReciever, public RunningText {
 public:
  COMPONENT(ProgressBar, IFlyReciever);

  // Sets the maximum, and moves both sliders to 0. Pass `true` for `isOneDefault`, unless the template of the
  // sliders already has the range from 0 to 1, with which all functions work. `true` sets this range.
  void Init(uint64_t maxValue, bool isOneDefault);
  void SetValueMax(uint64_t value);
  void SetMinValue(uint64_t value) { _minValue = value; }

  // Moves both sliders to a value at once.
  void SetValue(uint64_t value);
  // Moves one slider to a new value at once. Call OverallSlider afterwards, which moves the other one.
  void ChangeValue(uint64_t value);
  // After ChangeValue, moves the second slider slowly to the new value. `action` runs when it has arrived, or at
  // once if it needn't move.
  void OverallSlider(std::function<void()> action = {});
  // Ends the animation of OverallSlider, and moves both sliders to the current value.
  void CompleteOverall();
  // Shows the value `from`, and then plays the change to the value `to`. `limit` is the maximum.
  void RunUp(uint64_t limit, uint64_t from, uint64_t to);

  // Previews a gain: the lower slider shows the current value plus `value`. The current value doesn't change.
  void SetSliderOverallValue(uint64_t value);
  // Adds `value` to the upper slider only.
  void AddSliderUp(uint64_t value);
  bool IsFullUpSlider() const;
  // Writes a number on the bar without moving the sliders. If `isRound` is true, zeros after the point are
  // omitted: "12K" instead of "12.00K".
  void SetText(uint64_t value, bool isRound);

  void FlyStart(uint64_t) override {}
  void FlyAdd(uint64_t qty) override;
  void FlyStop() override {}

  void deactivated() override;
  void destroyed() override;

 private:
  float Percent(uint64_t value) const;
  void Slide(const Ref<Slider>& slider, float percent);
  void MoveSlowly(const Ref<Slider>& slider, std::function<void()> action);
  void StopOverall();
  bool HasVisibleSliders() const;

  FIELD(valueText, Ref<Label>);
  FIELD(_maxValueText, Ref<Label>);
  FIELD(_overallProgressCurve, Curve) = Ease::cubic_out;
  FIELD(_overallTime, float) = 0.5f;  // seconds that the second slider takes
  FIELD(_overallPause, float) = 0.5f;  // seconds before it starts
  REQUIRED_FIELD(_upSlider, Ref<Slider>);  // drawn above the other one
  FIELD(_downSlider, Ref<Slider>);

  uint64_t _maxValue = 0, _lastValue = 0, _minValue = 0;
  float _lastPercent = 0;  // where a slider was moved last, from 0 to 1
  bool _mustFollow = false;  // ChangeValue has moved one slider, and OverallSlider hasn't moved the other one yet
  Tween _overall;  // the movement of the second slider
  std::function<void()> _overallAction;  // runs when this movement ends
};
