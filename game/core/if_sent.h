// An answer tells only what has changed: a count that it leaves out is read as less than any real one.
#pragma once
#include <cstdint>

template <class Kept>
void TakeIfSent(Kept& kept, int64_t sent, int64_t least = 0) {
  if (sent >= least) kept = static_cast<Kept>(sent);
}
