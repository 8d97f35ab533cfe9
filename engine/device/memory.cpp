#include "engine/device/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <fstream>

MemoryInUse memoryInUse() {
  int64_t pages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  auto heap = mallinfo2();
  return {.reserved = pages * sysconf(_SC_PAGESIZE),
          .heap = static_cast<int64_t>(heap.uordblks + heap.hblkhd),
          .resident = residentPages * sysconf(_SC_PAGESIZE)};
}

// What the start takes at one go, the screen and the atlas, comes quicker in large pages. Later a large page would hold
// up a frame.
void keepFreedMemory() {
  constexpr int forTheStart = 64 << 20;
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  mallopt(M_ARENA_MAX, 4);  // each keeps what it has had
  auto page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE)), start = reinterpret_cast<uintptr_t>(sbrk(0)) / page * page;
  void* volatile block = malloc(forTheStart);
  free(block);
  madvise(reinterpret_cast<void*>(start), reinterpret_cast<uintptr_t>(sbrk(0)) - start, MADV_HUGEPAGE);
}

void returnFreeMemory() { malloc_trim(0); }
