// The random numbers of the local server. Their state is saved with the player, so the same seed gives the same
// game on every machine.
#pragma once
#include "engine/core/type.h"

struct Dice {
  RECORD(Dice);
  FIELD(state, uint64_t) = 0;

  Dice() = default;
  explicit Dice(uint64_t seed) : state(seed) {}

  uint64_t next();
  int below(size_t count);                 // 0 to count - 1
  int between(int least, int most);        // both included
  double share();                          // from 0 to just below 1
  bool chance(double percent) { return share() * 100 < percent; }

  template <class Range>
  auto pick(const Range& choices) {
    return choices[below(std::size(choices))];
  }
  template <class T>
  void shuffle(List<T>& list) {
    for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[below(i)]);
  }
};
