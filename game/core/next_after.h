// The number after one that the server has sent. It may be any number at all: the highest stays what it is.
#pragma once
#include <limits>

constexpr int NextAfter(int number) { return number == std::numeric_limits<int>::max() ? number : number + 1; }
