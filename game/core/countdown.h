// Countdowns of the server. An answer says how many seconds remain, for example until a chest opens. The record
// stores when the answer has arrived, and computes from that how many seconds remain now:
//
//   void ChestInfo::Init() { _initTime = gameClock.real; }          // when the answer arrives
//   int32_t ChestInfo::ExpTime() const { return SecondsLeft(exp_time, _initTime); }
#pragma once
#include <cstdint>

// Returns how many seconds remain now until a countdown ends, or 0 or less if it has ended. `sentSeconds` is the
// remaining time that the server's answer has contained, and `arrival` the value of gameClock.real when the answer
// arrived.
int32_t SecondsLeft(int64_t sentSeconds, double arrival);

// Rounds to whole seconds: 2.6 gives 3. A half is rounded to the even neighbour: 2.5 gives 2. Numbers outside
// the range of int32_t are clamped.
int32_t WholeSeconds(double seconds);
