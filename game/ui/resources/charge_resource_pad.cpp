#include "game/ui/resources/charge_resource_pad.h"

#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(ChargeResourcePad);

namespace {
constexpr float awardSeconds = 1;
constexpr Vec2 punchScaleChange{0.06f, 0.06f};
constexpr double punchSeconds = 1.3;
}  // namespace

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

void ChargeResourcePad::OnChangeAnim(float) {
  tween::completeAll(object());
  _doPunch =
      punchScale(object(), punchScaleChange, punchSeconds).ease(Ease::back_out).then([this] { object().setScale(1); });
}

// Moves the shown number towards the new amount. Example: if 0.5 seconds remain and a step takes 0.1 seconds, the
// step adds a fifth of the missing amount.
void ChargeResourcePad::fixedStep() {
  if (_countView == _countResource) return;

  // Divide by the game's speed, so that the number counts equally fast at any speed.
  const auto stepSeconds = static_cast<float>(fixedStepSeconds / gameClock.scale);
  bool isLastStep = _addTime <= stepSeconds;
  if (isLastStep) return ViewRes(_countResource, /*isRound=*/true);

  auto rest = static_cast<int64_t>(_countResource - _countView);
  auto change = static_cast<int64_t>(stepSeconds / _addTime * static_cast<double>(rest));

  // Only the last step shows the new amount itself, because it is written in another way: "12K",
  // and not "12.00K".
  bool isBetweenAmounts = change != 0 && change != rest;
  if (isBetweenAmounts) {
    ViewRes(_countView + static_cast<uint64_t>(change), /*isRound=*/false);
    if (change > 0) PlayTick();
  }
  _addTime -= stepSeconds;
}

void ChargeResourcePad::deactivated() {
  object().setScale(1);
  ResourcePad::deactivated();
}

void ChargeResourcePad::destroyed() {
  _doPunch.kill();
  ResourcePad::destroyed();
}
