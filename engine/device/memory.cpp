#include "engine/device/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <climits>
#include <fstream>

MemoryInUse memoryInUse() {
  int64_t pages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;

  auto pageSize = sysconf(_SC_PAGESIZE);
  auto heap = mallinfo2();
  return {.reserved = pages * pageSize,
          .heap = static_cast<int64_t>(heap.uordblks + heap.hblkhd),
          .resident = residentPages * pageSize};
}

void keepFreedMemory() {
  // Large blocks come from the heap, too, and the heap never shrinks by itself.
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);

  // Each group of threads has a heap of its own, which keeps what it has once used. So there are only a few.
  constexpr int mostHeaps = 4;
  mallopt(M_ARENA_MAX, mostHeaps);

  // The start of the program needs much memory at once, for the screen and the atlas. The system delivers it faster
  // in large pages. So the heap grows by that much now, and this part gets large pages. Later parts don't, because
  // a large page takes longer than a frame has time for.
  constexpr int bytesForStart = 64 << 20;
  auto pageSize = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
  auto heapStart = reinterpret_cast<uintptr_t>(sbrk(0)) / pageSize * pageSize;
  void* volatile block = malloc(bytesForStart);      // volatile, so that the compiler doesn't leave it out
  free(block);
  auto heapEnd = reinterpret_cast<uintptr_t>(sbrk(0));
  madvise(reinterpret_cast<void*>(heapStart), heapEnd - heapStart, MADV_HUGEPAGE);
}

void returnFreeMemory() { malloc_trim(0); }
