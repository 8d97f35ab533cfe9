#include "game/ui/resources/charge_resource_pad.h"

#include "engine/motion/changes.h"

DESCRIBE_COMPONENT(ChargeResourcePad);

namespace {
constexpr float countSeconds = 1;
constexpr Vec2 punch{0.06f, 0.06f};
constexpr double punchSeconds = 1.3;
}  // namespace

void ChargeResourcePad::Change(uint64_t count, float time) {
  if (time <= 0) return ResourcePad::Change(count, time);
  if (count == _countResource) return;
  OnChangeAnim(time);
  _countResource = count;
  _addTime = time;
}

void ChargeResourcePad::CountUp(uint64_t award) { Change(award, award < leastToCount ? 0 : countSeconds); }

void ChargeResourcePad::OnChangeAnim(float) {
  tween::completeAll(object());
  _doPunch = punchScale(object(), punch, punchSeconds).ease(Ease::back_out).then([this] { object().setScale(1); });
}

void ChargeResourcePad::fixedStep() {
  if (_countView == _countResource) return;
  const auto step = static_cast<float>(fixedStepSeconds / gameClock.scale);
  if (_addTime <= step) return ViewRes(_countResource, true);

  auto way = static_cast<int64_t>(_countResource - _countView);
  auto part = static_cast<int64_t>(step / _addTime * static_cast<double>(way));
  if (part != 0 && part != way) {
    ViewRes(_countView + static_cast<uint64_t>(part), false);
    if (part > 0) PlayTick();
  }
  _addTime -= step;
}

void ChargeResourcePad::deactivated() {
  object().setScale(1);
  ResourcePad::deactivated();
}

void ChargeResourcePad::destroyed() {
  _doPunch.kill();
  ResourcePad::destroyed();
}
