// Counts on from a number that the server has sent. The server may send any number, so adding 1 could overflow.
#pragma once
#include <limits>

// Returns `number` + 1, or `number` itself if it is the highest int.
constexpr int NextAfter(int number) {
  bool isHighest = number == std::numeric_limits<int>::max();
  return isHighest ? number : number + 1;
}
