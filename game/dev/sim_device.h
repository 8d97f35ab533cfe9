// Simulates phones with a notch or rounded corners, to test the screens: kestrow --notch iPhoneX --screen 1125x2436
#pragma once
#include "engine/core/enum.h"

ENUM(SimDevice, None, iPhoneX, iPhoneXsMax, Pixel3XL_LSL, Pixel3XL_LSR);  // LSL and LSR: turned to the left and to the right

// Gives the screen the safe area of this phone. If the screen is turned later, the safe area changes with it.
void SimulateSafeArea(SimDevice device);
