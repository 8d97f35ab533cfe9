// Countdowns of the server. An answer says how many seconds are left, for example until a chest opens. The record
// stores the clock at that moment, and computes the remaining time when it is asked:
//
//   _initTime = gameClock.real;      // when the answer arrives
//   int32_t ExpTime() const { return SecondsLeft(exp_stamp, _initTime); }
#pragma once
#include <cstdint>

// Returns how much is left now of the `seconds` that were left at the time `stamp` (of gameClock.real). The result is
// 0 or less if the time is over.
int32_t SecondsLeft(int64_t seconds, double stamp);

// Rounds to whole seconds, and a half to the even neighbour. Numbers outside the range of int32_t are clamped.
int32_t WholeSeconds(double seconds);
