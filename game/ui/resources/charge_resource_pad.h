// A counter whose amount runs up or down to a new one: those of the resource bar, and the amount on a reward's screen.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/resource_pad.h"

class ChargeResourcePad : public ResourcePad, public RunningText {
 public:
  COMPONENT(ChargeResourcePad, ResourcePad);

  void Show(bool state) { object().setActive(state); }
  void Change(uint64_t count, float time) override;        // at once when `time` is 0
  void CountUp(uint64_t award);
  void OnChangeAnim(float time);                           // the whole counter springs; always equally long

  void fixedStep() override;
  void deactivated() override;
  void destroyed() override;

 protected:
  static constexpr uint64_t leastToCount = 11;             // fewer are there at once

 private:
  float _addTime = 0;                                      // seconds left for the running change
  Tween _doPunch;
};
