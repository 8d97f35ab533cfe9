// Settings for the resource bar at the top of the screen, and for the icons that fly to its counters when the
// player wins something. They are parts of GameSetting, a settings file that comes with the game. Times are in
// seconds.
#pragma once
#include "engine/core/color.h"
#include "engine/core/type.h"
#include "engine/motion/curve.h"

struct ResourceBarSettings {
  RECORD(ResourceBarSettings);
  FIELD(ProcessAddingTime, float) = 0.5f;  // the time in which a counter counts up
  FIELD(DelayHide, float) = 1;             // how long a counter stays that appeared only for an award
};

struct ResourceFlySettings {
  RECORD(ResourceFlySettings);
  FIELD(FlyAnimationTime, float) = 1;
  FIELD(SpeedAnimationCurve, Curve);
};

// The background colours of a price.
struct ResourcePadSettings {
  RECORD(ResourcePadSettings);
  FIELD(backgroundValueToShopColor, Color) = Color { 1, 0, 0, 1 };  // if the player can't pay it
  FIELD(backgroundValueDefaultColor, Color) = Color { 0, 0, 0, 1 };
};
