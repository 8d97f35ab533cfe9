// A ResourcePad whose number counts up or down to a new amount. The resource bar and the award screens use it.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/pointer.h"
#include "game/ui/resources/resource_pad.h"

class ChargeResourcePad : public ResourcePad, public RunningText {
 public:
  COMPONENT(ChargeResourcePad, ResourcePad);

  void Show(bool state) { object().setActive(state); }
  // Lets the number count to a new amount within `time` seconds. If `time` is 0, shows the new amount at once.
  void Change(uint64_t count, float time) override;
  // Lets the number count up to an award within a second. An award of up to 10 is shown at once.
  void CountUp(uint64_t award);
  // Lets the pad grow and shrink again. Change calls this, too. `time` isn't used.
  void OnChangeAnim(float time);

  void fixedStep() override;
  void deactivated() override;
  void destroyed() override;

 protected:
  static constexpr uint64_t leastToCount = 11;  // smaller changes are shown at once

 private:
  float _addTime = 0;  // seconds until the number reaches its new amount
  Tween _doPunch;
};
