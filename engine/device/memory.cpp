#include "engine/device/memory.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

MemoryInUse memoryInUse() {
  MemoryInUse memory;
  int64_t pages = 0, residentPages = 0;
  if (std::ifstream("/proc/self/statm") >> pages >> residentPages) {
    memory.reserved = pages * sysconf(_SC_PAGESIZE);
    memory.resident = residentPages * sysconf(_SC_PAGESIZE);
  }
  auto heap = mallinfo2();
  memory.heap = static_cast<int64_t>(heap.uordblks + heap.hblkhd);
  return memory;
}

void returnLargeBlocks() {
  constexpr int large = 256 << 10;
  mallopt(M_MMAP_THRESHOLD, large);      // the usual one grows with the blocks
}
