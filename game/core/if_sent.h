// Copies numbers from an answer of the server into the player's state. An answer contains only the numbers that
// have changed. All others keep their default in the record, such as -1:
//
//   TakeIfSent(profile.wins, answer.wins);      // does nothing if answer.wins is -1
#pragma once
#include <cstdint>

// Copies `sent` to `kept`, unless `sent` is below `least`. The server never sends such a low number, so it means
// that the answer didn't contain the field.
template <class Kept>
void TakeIfSent(Kept& kept, int64_t sent, int64_t least = 0) {
  if (sent >= least) kept = static_cast<Kept>(sent);
}
