// Shows a value out of a maximum, for example 3 of 10 pieces. When the value changes, the bar first marks the
// difference, and then slowly fills it:
//
//   bar->RunUp(10, 3, 5);          // the maximum, the old value and the new one
//
// For this, the bar has two sliders: `_upSlider` is in front, and `_downSlider` behind it. RunUp calls these
// functions:
//
//   bar->Init(10);
//   bar->SetValue(3);              // both sliders show 3
//   bar->ChangeValue(5);           // the slider behind jumps to 5; for a lower value, the front one would jump
//   bar->OverallSlider();          // the other slider follows slowly
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/fly_reciever.h"

class Label;
class Slider;

class ProgressBar : public IFlyReciever, public RunningText {
 public:
  COMPONENT(ProgressBar, IFlyReciever);

  // Empties the bar, and sets the value at which it is full. Inside, the sliders show each value as a share from 0
  // to 1. Pass false as `isOneDefault` only if the sliders must keep the range from their template.
  void Init(uint64_t maxValue, bool isOneDefault = true);
  void SetValueMax(uint64_t value);
  // Sets the value at which the bar is empty, which is 0 at first. Call this before SetValue.
  void SetMinValue(uint64_t value) { _minValue = value; }

  // Shows the value `from`, and then plays the change to the value `to`. `limit` is the maximum.
  void RunUp(uint64_t limit, uint64_t from, uint64_t to);

  // Moves both sliders to a value at once.
  void SetValue(uint64_t value);
  // Moves only one slider to a new value, so that the player sees the difference: the slider behind for a higher
  // value, and the one in front for a lower value. Call OverallSlider afterwards.
  void ChangeValue(uint64_t value);
  // Lets the other slider follow slowly after ChangeValue. `action` runs when this slider has reached the new
  // value, or at once if it needn't move.
  void OverallSlider(std::function<void()> action = {});
  // Ends the animation of OverallSlider, and moves both sliders to the current value.
  void CompleteOverall();

  // These functions are for the bar of a gadget, whose sliders show how much the player's chain charges it. The
  // bar's value, which SetValue() has set, stays the same.
  void SetSliderOverallValue(uint64_t value);  // moves the slider behind to the bar's value plus `value`
  void AddSliderUp(uint64_t value);            // moves the slider in front by `value`
  bool IsFullUpSlider() const;                 // whether the slider in front has reached its end

  // Returns the difference between the maximum and the current value.
  uint64_t Missing() const { return _maxValue - std::min(_lastValue, _maxValue); }

  // Writes a number on the bar without moving the sliders. If `isRound` is true, zeros after the point are
  // omitted: "12K" instead of "12.00K".
  void SetText(uint64_t value, bool isRound);

  // The bar can be the target of ResourceBar::FlyTarget(), which lets icons of a resource fly to it. Each icon that
  // arrives adds its part of the amount to the value.
  void FlyStart(uint64_t) override {}
  void FlyAdd(uint64_t qty) override;
  void FlyStop() override {}

  void deactivated() override;
  void destroyed() override;

 private:
  float Percent(uint64_t value) const;
  void Slide(const Ref<Slider>& slider, float percent);
  bool HasVisibleSliders() const;
  Ref<Slider> SliderWithOldValue() const;
  void CatchUp(const Ref<Slider>& slider, std::function<void()> action);
  void StopCatchingUp();

  FIELD(valueText, Ref<Label>);
  FIELD(_maxValueText, Ref<Label>);
  FIELD(_overallProgressCurve, Curve) = Ease::cubic_out;
  FIELD(_overallTime, float) = 0.5f;       // seconds that a slider needs to catch up
  FIELD(_overallPause, float) = 0.5f;      // seconds before it starts
  REQUIRED_FIELD(_upSlider, Ref<Slider>);  // drawn in front of the other one
  FIELD(_downSlider, Ref<Slider>);

  uint64_t _maxValue = 0, _lastValue = 0, _minValue = 0;
  float _lastPercent = 0;                // the position to which a slider was moved last, from 0 to 1
  bool _hasChanged = false;              // Init or ChangeValue has run, and OverallSlider hasn't reacted yet
  Tween _overall;                        // the movement of the slider that catches up
  std::function<void()> _overallAction;  // runs when this movement ends
};
