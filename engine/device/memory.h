// How much memory the program has, in bytes; 0 where the system doesn't tell.
#pragma once
#include <cstdint>

struct MemoryInUse {
  int64_t reserved = 0;            // addresses
  int64_t heap = 0;                // what the program has asked for and not given back
  int64_t resident = 0;            // real memory
};
MemoryInUse memoryInUse();

// From now on large blocks go back to the system as soon as they are given back: painting a picture needs several of them.
void returnLargeBlocks();
