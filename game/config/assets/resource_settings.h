// The packed settings of the resource bar, of the counters in it and of the icons that fly there.
#pragma once
#include "engine/core/color.h"
#include "engine/core/type.h"
#include "engine/motion/curve.h"

struct ResourceBarSettings {
  RECORD(ResourceBarSettings);
  FIELD(ProcessAddingTime, float) = 0.5f;                  // how long a count takes to change
  FIELD(DelayHide, float) = 1;  // how long a counter stays that was only shown for a flight
};

struct ResourceFlySettings {
  RECORD(ResourceFlySettings);
  FIELD(FlyAnimationTime, float) = 1;
  FIELD(SpeedAnimationCurve, Curve);
};

// What stands behind the count.
struct ResourcePadSettings {
  RECORD(ResourcePadSettings);
  FIELD(backgroundValueToShopColor, Color) = Color { 1, 0, 0, 1 };  // when there isn't enough
  FIELD(backgroundValueDefaultColor, Color) = Color { 0, 0, 0, 1 };
};
