// Merges numbers of an answer into the player's state. An answer contains only the numbers that
// have changed. If a number is missing, the record holds its default instead, such as -1, which is
// lower than any number that is sent.
#pragma once
#include <cstdint>

// Copies `sent` to `kept` if the answer contained it. `least` is the lowest value that the server sends.
template <class Kept>
void TakeIfSent(Kept& kept, int64_t sent, int64_t least = 0) {
  if (sent >= least) kept = static_cast<Kept>(sent);
}
