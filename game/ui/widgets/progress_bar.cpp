#include "game/ui/widgets/progress_bar.h"

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/core/big_digit_format.h"
#include "game/core/call.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(ProgressBar);

// Empties the bar, and sets the value at which it is full. The sliders always get a value as a share from 0 to 1.
// So they are full at 1, unless `isOneDefault` is false: then they keep the range from their template.
void ProgressBar::Init(uint64_t maxValue, bool isOneDefault) {
  _hasChanged = true;
  for (const auto& slider : {_upSlider, _downSlider}) {
    if (!slider) continue;

    slider->setValue(0);
    if (isOneDefault) slider->setRange(slider->lowest(), 1);
  }
  SetValueMax(maxValue);
}

void ProgressBar::SetValueMax(uint64_t value) {
  _maxValue = value;
  setText(_maxValueText, BigDigitFormat::Get(value));
}

void ProgressBar::SetText(uint64_t value, bool isRound) {
  auto zeros = isRound ? BigDigitFormat::Zeros::dropped : BigDigitFormat::Zeros::kept;
  setText(valueText, BigDigitFormat::Get(value, zeros));
}

// Returns how much of the bar a value fills, from 0 to 1.
float ProgressBar::Percent(uint64_t value) const {
  if (_maxValue <= _minValue || value <= _minValue) return 0;

  auto part = static_cast<double>(value - _minValue);
  auto whole = static_cast<double>(_maxValue - _minValue);
  return static_cast<float>(part / whole);
}

void ProgressBar::Slide(const Ref<Slider>& slider, float percent) {
  if (slider) slider->setValue(percent);
  _lastPercent = percent;
}

void ProgressBar::SetValue(uint64_t value) {
  value = std::min(value, _maxValue);
  SetText(value, /*isRound=*/true);
  Slide(_downSlider, Percent(value));
  Slide(_upSlider, Percent(value));
  _lastValue = value;
}

// Moves one of the two sliders, so that the player sees both the old value and the new one. For a gain from 3 to
// 5, the slider behind (`_downSlider`) moves to 5, and the one in front covers it up to 3. For a loss, the slider
// in front moves.
void ProgressBar::ChangeValue(uint64_t value) {
  _hasChanged = true;
  value = std::min(value, _maxValue);
  SetText(value, /*isRound=*/true);

  const auto& inFront = _upSlider;
  const auto& behind = _downSlider ? _downSlider : _upSlider;  // some bars have only one slider

  bool isGain = value > _lastValue;
  bool isLoss = value < _lastValue;
  if (isGain) Slide(behind, Percent(value));
  if (isLoss) Slide(inFront, Percent(value));
  _lastValue = value;
}

// Shows how the value changes: first the difference is marked, and then the bar slowly fills it.
void ProgressBar::RunUp(uint64_t limit, uint64_t from, uint64_t to) {
  Init(limit, /*isOneDefault=*/true);
  SetValue(from);
  if (from == to) return;

  ChangeValue(to);
  OverallSlider();
}

// The bar has two sliders. After ChangeValue(), one of them shows the new value, and the other one still the old
// value. Moves this other slider slowly to the new value, and then runs the action. If it needn't move, the action
// runs at once.
void ProgressBar::OverallSlider(std::function<void()> action) {
  bool canCatchUp = _hasChanged && HasVisibleSliders();
  if (!canCatchUp) return CallIfSet(action);

  _hasChanged = false;
  StopCatchingUp();

  auto oldValueSlider = SliderWithOldValue();
  if (oldValueSlider) CatchUp(oldValueSlider, std::move(action));
  else CallIfSet(action);
}

// Returns the slider that has to follow. ChangeValue() has moved one slider to the new value, _lastPercent, so this
// is the other one. Returns null if neither slider has moved there.
Ref<Slider> ProgressBar::SliderWithOldValue() const {
  if (_upSlider->value() == _lastPercent) return _downSlider;
  if (_downSlider->value() == _lastPercent) return _upSlider;
  return nullptr;
}

bool ProgressBar::HasVisibleSliders() const {
  if (!isAlive() || !isActive()) return false;
  return _upSlider && _downSlider && _downSlider->object().isActiveSelf();
}

// Moves a slider slowly to _lastPercent, and then runs the action.
void ProgressBar::CatchUp(const Ref<Slider>& slider, std::function<void()> action) {
  _overallAction = std::move(action);
  _overall = slideTo(slider, _lastPercent, _overallTime)
                 .ease(_overallProgressCurve)
                 .delay(_overallPause)
                 .ownedBy(this)
                 .then([this] { StopCatchingUp(); });
}

// Stops the animation of OverallSlider and runs its action, even if the animation hasn't reached its end.
void ProgressBar::StopCatchingUp() {
  _overall.kill();
  auto action = std::exchange(_overallAction, {});
  if (action) action();
}

// Ends the animation at once. Both sliders then show the current value.
void ProgressBar::CompleteOverall() {
  StopCatchingUp();
  if (_downSlider) _downSlider->setValue(Percent(_lastValue));
  if (_upSlider) _upSlider->setValue(Percent(_lastValue));
}

// Shows how full the bar would be if the current value grew by `value`. Only the slider behind (`_downSlider`)
// moves there.
void ProgressBar::SetSliderOverallValue(uint64_t value) {
  CompleteOverall();
  if (!_downSlider) return;

  uint64_t currentValue = std::min(_lastValue, _maxValue);
  uint64_t gain = std::min(value, Missing());  // the bar can't show more than its maximum
  _downSlider->setValue(Percent(currentValue + gain));
}

// Moves only the slider in front. The value stays as it is.
void ProgressBar::AddSliderUp(uint64_t value) {
  if (_maxValue == 0) return;
  auto share = static_cast<float>(static_cast<double>(value) / static_cast<double>(_maxValue));

  if (_upSlider) _upSlider->setValue(_upSlider->value() + share);
  _lastPercent += share;
}

bool ProgressBar::IsFullUpSlider() const { return _upSlider && _upSlider->value() >= _upSlider->highest(); }

void ProgressBar::FlyAdd(uint64_t qty) {
  ChangeValue(_lastValue + qty);
  SoundManager::PlaySound("Tokens_tick");
}

void ProgressBar::deactivated() {
  StopCatchingUp();
  OnBreakAction();
}

void ProgressBar::destroyed() { OnBreakAction(); }
