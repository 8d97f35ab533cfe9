// Phones with notches and rounded corners, to try the screens without one: kestrow --notch iPhoneX --screen 1125x2436.
#pragma once
#include "engine/core/enum.h"

ENUM(SimDevice, None, iPhoneX, iPhoneXsMax, Pixel3XL_LSL, Pixel3XL_LSR);      // the last: turned left and right

// From now on the screen keeps this phone's safe area, whichever way it is turned.
void SimulateSafeArea(SimDevice device);
