// The server sends seconds left at the moment of its answer; a record remembers the clock of that moment, and what is
// left is computed whenever somebody asks.
#pragma once
#include <cstdint>

// The seconds left of `seconds` that were sent at `stamp`; 0 or less when the time has run out.
int32_t SecondsLeft(int64_t seconds, double stamp);
// Rounded, halves to the even neighbour; what doesn't fit gives the nearest number that does.
int32_t WholeSeconds(double seconds);
