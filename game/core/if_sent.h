// Copies numbers from an answer of the server into the player's state. An answer contains only the numbers that
// have changed. All others keep their default in the record, such as -1:
//
//   TakeIfSent(profile.wins, answer.wins);      // does nothing if answer.wins is -1
#pragma once
#include <cstdint>

// Copies a number from the server's answer to `kept`. If `sent` is below `least`, the answer didn't contain the
// number, and `kept` stays as it is.
template <class Kept>
void TakeIfSent(Kept& kept, int64_t sent, int64_t least = 0) {
  if (sent >= least) kept = static_cast<Kept>(sent);
}
