// Merges numbers of an answer into the player's state. An answer contains only what has changed. A number that it
// leaves out keeps the default of its record, which is lower than any real value.
#pragma once
#include <cstdint>

// Copies `sent` to `kept` if the answer contained it. `least` is the lowest value that the server sends.
template <class Kept>
void TakeIfSent(Kept& kept, int64_t sent, int64_t least = 0) {
  if (sent >= least) kept = static_cast<Kept>(sent);
}
