// How much memory the program has, in bytes; 0 where the system doesn't tell.
#pragma once
#include <cstdint>

struct MemoryInUse {
  int64_t reserved = 0;            // addresses
  int64_t heap = 0;                // what the program has asked for and not given back
  int64_t resident = 0;            // real memory
};
MemoryInUse memoryInUse();

// Fresh memory is slow to get. From now on, what is freed serves again.
void keepFreedMemory();
// Hands it to the system after all. That holds up a frame.
void returnFreeMemory();
