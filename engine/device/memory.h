// How much memory the program uses, and when it gives free memory back to the system.
#pragma once
#include <cstdint>

// How much memory the program uses, in bytes. A value that the system doesn't report is 0.
struct MemoryInUse {
  int64_t reserved = 0;            // the size of the address space
  int64_t heap = 0;                // allocated by the program and not freed yet
  int64_t resident = 0;            // really in the device's memory
};
MemoryInUse memoryInUse();

// Call this at the start of the program. From then on, the program keeps freed memory and uses it again, because
// getting new memory from the system takes longer.
void keepFreedMemory();
// Gives all free memory back to the system. This takes longer than a frame, so call it only when nothing moves.
void returnFreeMemory();
