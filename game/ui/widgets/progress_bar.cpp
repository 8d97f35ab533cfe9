#include "game/ui/widgets/progress_bar.h"

#include "engine/motion/changes.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/core/extensions.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(ProgressBar);

void ProgressBar::Init(uint64_t maxValue, bool isOneDefault) {
  _isOverall = true;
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
  setText(valueText,
          BigDigitFormat::Get(value, isRound ? BigDigitFormat::Zeros::dropped : BigDigitFormat::Zeros::kept));
}

float ProgressBar::Percent(uint64_t value) const {
  if (_maxValue <= _minValue || value <= _minValue) return 0;
  return static_cast<float>(static_cast<double>(value - _minValue) / static_cast<double>(_maxValue - _minValue));
}

void ProgressBar::Slide(const Ref<Slider>& slider, float percent) {
  if (slider) slider->setValue(percent);
  _lastPercent = percent;
}

void ProgressBar::SetValue(uint64_t value) {
  value = std::min(value, _maxValue);
  SetText(value, true);
  Slide(_downSlider, Percent(value));
  Slide(_upSlider, Percent(value));
  _lastValue = value;
}

void ProgressBar::ChangeValue(uint64_t value) {
  _isOverall = true;
  value = std::min(value, _maxValue);
  SetText(value, true);
  if (value > _lastValue) Slide(_downSlider ? _downSlider : _upSlider, Percent(value));
  if (value < _lastValue) Slide(_upSlider, Percent(value));
  _lastValue = value;
}

void ProgressBar::RunUp(uint64_t limit, uint64_t from, uint64_t to) {
  Init(limit, true);
  SetValue(from);
  if (from == to) return;
  ChangeValue(to);
  OverallSlider();
}

void ProgressBar::OverallSlider(std::function<void()> action) {
  bool isVisible = isAlive() && isActive() && _downSlider && _downSlider->object().isActiveSelf() && _upSlider;
  if (isVisible && _isOverall) {
    _isOverall = false;
    StopOverall();
    bool isLoss = _lastPercent == _upSlider->value(), isGain = !isLoss && _lastPercent == _downSlider->value();
    if (isLoss || isGain) {
      const auto& [late, ahead] = isLoss ? std::pair(_downSlider, _upSlider) : std::pair(_upSlider, _downSlider);
      _overallAction = std::move(action);
      _overall = slideTo(late, ahead->value(), _overallTime)
                     .ease(_overallProgressCurve)
                     .delay(_overallPause)
                     .ownedBy(this)
                     .then([this] { StopOverall(); });
      return;
    }
  }
  if (action) action();
}

// Whoever waits for the catch-up goes on, also when it is cut off.
void ProgressBar::StopOverall() {
  _overall.kill();
  if (auto action = std::exchange(_overallAction, {})) action();
}

void ProgressBar::CompleteOverall() {
  StopOverall();
  if (_downSlider) _downSlider->setValue(Percent(_lastValue));
  if (_upSlider) _upSlider->setValue(Percent(_lastValue));
}

void ProgressBar::SetSliderOverallValue(uint64_t value) {
  CompleteOverall();
  uint64_t room = _maxValue - std::min(_lastValue, _maxValue);
  if (_downSlider) _downSlider->setValue(Percent(std::min(_lastValue, _maxValue) + std::min(value, room)));
}

void ProgressBar::AddSliderUp(uint64_t value) {
  float share = _maxValue ? static_cast<float>(static_cast<double>(value) / static_cast<double>(_maxValue)) : 0;
  if (_upSlider) _upSlider->setValue(_upSlider->value() + share);
  _lastPercent += share;
}

bool ProgressBar::IsFullUpSlider() const { return _upSlider && _upSlider->value() >= _upSlider->highest(); }

void ProgressBar::FlyAdd(uint64_t qty) {
  ChangeValue(_lastValue + qty);
  SoundManager::PlaySound("Tokens_tick");
}

void ProgressBar::deactivated() {
  StopOverall();
  OnBreakAction();
}

void ProgressBar::destroyed() { OnBreakAction(); }
