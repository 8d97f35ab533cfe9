#include "game/ui/resources/charge_resource_pad.h"

#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(ChargeResourcePad);

namespace {
constexpr float awardSeconds = 1;
constexpr Vec2 punchScaleChange{0.06f, 0.06f};
constexpr double punchSeconds = 1.3;
}  // namespace

// Stores the new amount and the seconds in which the number has to reach it. After that, fixedStep() lets the number
// count.
void ChargeResourcePad::Change(uint64_t count, float time) {
  if (time <= 0) return ResourcePad::Change(count, time);
  if (count == _countResource) return;

  OnChangeAnim(time);
  _countResource = count;
  _addTime = time;
}

void ChargeResourcePad::CountUp(uint64_t award) {
  bool isSmall = award < leastToCount;
  Change(award, isSmall ? 0 : awardSeconds);
}

// Lets the pad grow and shrink again.
void ChargeResourcePad::OnChangeAnim(float) {
  tween::completeAll(object());
  _doPunch =
      punchScale(object(), punchScaleChange, punchSeconds).ease(Ease::back_out).then([this] { object().setScale(1); });
}

// Moves the shown number one step towards the new amount.
void ChargeResourcePad::fixedStep() {
  uint64_t shownNumber = _countView;
  uint64_t newAmount = _countResource;
  if (shownNumber == newAmount) return;

  // At double speed, the game makes twice as many steps in a second, so each of them lasts half as long.
  const auto stepSeconds = static_cast<float>(fixedStepSeconds / gameClock.scale);
  float& secondsLeft = _addTime;
  bool isLastStep = secondsLeft <= stepSeconds;
  constexpr bool dropsZeros = true;  // "12.5K" instead of "12.50K"
  if (isLastStep) return ViewRes(newAmount, dropsZeros);

  // If 0.5 seconds remain and a step takes 0.1 seconds, this step adds a fifth of the missing amount.
  float share = stepSeconds / secondsLeft;
  secondsLeft -= stepSeconds;

  auto missing = static_cast<int64_t>(newAmount - shownNumber);  // negative if the number counts down
  auto change = static_cast<int64_t>(share * static_cast<double>(missing));
  if (change == 0) return;

  // While the number counts, it keeps its zeros, so that its length doesn't change at every step.
  ViewRes(shownNumber + static_cast<uint64_t>(change), !dropsZeros);
  if (change > 0) PlayTick();
}

void ChargeResourcePad::deactivated() {
  object().setScale(1);
  ResourcePad::deactivated();
}

void ChargeResourcePad::destroyed() {
  _doPunch.kill();
  ResourcePad::destroyed();
}
