#include "game/dev/sim_device.h"

#include "engine/draw/screen.h"

namespace {
// The safe area: the part of the screen that no camera or rounded corner covers. All numbers are fractions of the
// screen's width or height, measured from the lower left corner.
struct SafeShare {
  float x, y, width, height;
};
struct SafeShares {
  SafeShare portrait, landscape;
};

SimDevice simulated = SimDevice::None;

SafeShares Shares() {
  switch (simulated) {
    case SimDevice::iPhoneX:
      return {.portrait = {0, 0.04187f, 1, 0.90394f}, .landscape = {0.05419f, 0.056f, 0.89163f, 0.944f}};
    case SimDevice::iPhoneXsMax:
      return {.portrait = {0, 0.03795f, 1, 0.91295f}, .landscape = {0.04911f, 0.05072f, 0.90179f, 0.94928f}};
    case SimDevice::Pixel3XL_LSL:  // the camera is on the right
      return {.portrait = {0, 0, 1, 0.94223f}, .landscape = {0, 0, 0.94223f, 1}};
    case SimDevice::Pixel3XL_LSR:  // the camera is on the left
      return {.portrait = {0, 0, 1, 0.94223f}, .landscape = {0.05777f, 0, 0.94223f, 1}};
    default: return {.portrait = {0, 0, 1, 1}, .landscape = {0, 0, 1, 1}};
  }
}

void Apply() {
  auto& screen = Screen::current();
  Vec2 pixels = screen.devicePixels();
  auto safe = pixels.x < pixels.y ? Shares().portrait : Shares().landscape;
  screen.setSafeMargins(safe.x * pixels.x, (1 - safe.y - safe.height) * pixels.y, (1 - safe.x - safe.width) * pixels.x,
                        safe.y * pixels.y);
}
}  // namespace

// Sets the screen's safe area to that of this phone. Does so again each time the screen changes, for example when
// it is turned.
void SimulateSafeArea(SimDevice device) {
  simulated = device;
  Apply();

  static bool isSubscribed = false;
  if (isSubscribed) return;

  isSubscribed = true;
  Screen::current().changed.add([] {
    if (simulated != SimDevice::None) Apply();
  });
}
