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

// Moves the shown number towards the new amount.
void ChargeResourcePad::fixedStep() {
  if (_countView == _countResource) return;

  // At double speed, the game makes twice as many steps in a second, so each of them lasts half as long.
  const auto stepSeconds = static_cast<float>(fixedStepSeconds / gameClock.scale);
  bool isLastStep = _addTime <= stepSeconds;  // `_addTime` is the time that is left
  if (isLastStep) return ViewRes(_countResource, /*isRound=*/true);

  // If 0.5 seconds remain and a step takes 0.1 seconds, this step adds a fifth of the missing amount.
  float share = stepSeconds / _addTime;
  _addTime -= stepSeconds;

  auto missing = static_cast<int64_t>(_countResource - _countView);  // negative if the number counts down
  auto change = static_cast<int64_t>(share * static_cast<double>(missing));
  if (change == 0) return;

  // While the number counts, it keeps its zeros ("12.50K"), so that its length doesn't change at every step.
  ViewRes(_countView + static_cast<uint64_t>(change), /*isRound=*/false);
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
