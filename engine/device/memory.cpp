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

namespace {
// Lets the heap grow by the memory that the start of the program needs. Asks for large pages, because the system
// provides a few large ones faster than thousands of small ones. Later, the heap grows by small pages, because even
// one large page would delay a frame.
void growHeapInLargePages() {
  constexpr int bytesForStart = 64 << 20;      // mainly for the screen and the atlas
  auto oldEnd = reinterpret_cast<uintptr_t>(sbrk(0));      // where the heap ends now
  void* volatile block = malloc(bytesForStart);            // volatile, so that the compiler doesn't leave it out
  free(block);  // the heap keeps its new size, because keepFreedMemory() has forbidden to give memory back
  auto newEnd = reinterpret_cast<uintptr_t>(sbrk(0));

  // madvise() only accepts the start of a page.
  auto pageSize = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE));
  auto start = oldEnd / pageSize * pageSize;
  madvise(reinterpret_cast<void*>(start), newEnd - start, MADV_HUGEPAGE);
}
}  // namespace

void keepFreedMemory() {
  // Makes malloc take large blocks from the heap, too, and never give the end of the heap back to the system.
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, INT_MAX);

  // malloc uses several heaps, so that threads needn't wait for each other. Each heap keeps its free memory, so
  // too many of them would waste it.
  constexpr int mostHeaps = 2;
  mallopt(M_ARENA_MAX, mostHeaps);

  growHeapInLargePages();
}

void returnFreeMemory() { malloc_trim(0); }
