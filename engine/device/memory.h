// How much memory the program has, in bytes; 0 where the system doesn't tell.
#pragma once
#include <cstdint>

struct MemoryInUse {
  int64_t reserved = 0;            // addresses
  int64_t heap = 0;                // what the program has asked for and not given back
  int64_t resident = 0;            // real memory
};
MemoryInUse memoryInUse();

// Getting fresh memory for a picture, page by page, takes longer than painting it. From now on it comes in large pages, and
// what is given back serves again.
void reuseLargeBlocks();
// Hands what is free to the system after all, if the program has grown by more than `slack` since the last time. That holds up
// a frame.
void returnFreeMemory(int64_t slack = 0);
// Gets so much fresh memory now, unless it is free already, so that later frames needn't.
void keepMemoryReady(int64_t bytes);
