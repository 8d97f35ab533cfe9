// Countdowns of the server. An answer says how many seconds remain, for example until a chest opens. The record
// stores when the answer has arrived, and computes from that how many seconds remain now:
//
//   _initTime = gameClock.real;      // when the answer arrives
//   int32_t ExpTime() const { return SecondsLeft(exp_stamp, _initTime); }
#pragma once
#include <cstdint>

// Returns how many seconds a countdown still has. `seconds` is what the server has sent, and `stamp` the value of
// gameClock.real at that time. The result is 0 or less if the countdown is over.
int32_t SecondsLeft(int64_t seconds, double stamp);

// Rounds to whole seconds: 2.6 gives 3. A half is rounded to the even neighbour: 2.5 gives 2. Numbers outside
// the range of int32_t are clamped.
int32_t WholeSeconds(double seconds);
