#include "engine/device/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <fstream>
#include <memory>
#include <vector>

namespace {
constexpr int heapRoom = 512 << 20;

bool reusesBlocks = false;      // else what is given back is gone, and getting it early is of no use

MemoryInUse systemsView() {
  int64_t pages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return {.reserved = pages * sysconf(_SC_PAGESIZE), .resident = residentPages * sysconf(_SC_PAGESIZE)};
}

// The heap grows at one go, by addresses only, so that the advice holds for all of it.
void makeRoom() {
  auto page = static_cast<uintptr_t>(sysconf(_SC_PAGESIZE)), start = reinterpret_cast<uintptr_t>(sbrk(0)) / page * page;
  void* volatile block = malloc(heapRoom);
  free(block);
  madvise(reinterpret_cast<void*>(start), reinterpret_cast<uintptr_t>(sbrk(0)) - start, MADV_HUGEPAGE);
}
}  // namespace

MemoryInUse memoryInUse() {
  auto memory = systemsView();
  auto heap = mallinfo2();
  memory.heap = static_cast<int64_t>(heap.uordblks + heap.hblkhd);
  return memory;
}

void reuseLargeBlocks() {
  reusesBlocks = true;
  mallopt(M_MMAP_MAX, 0);
  mallopt(M_TRIM_THRESHOLD, 2 * heapRoom);
  makeRoom();
}

void returnFreeMemory(int64_t slack) {
  if (!reusesBlocks) return;
  static int64_t before = systemsView().resident;
  if (slack > 0 && systemsView().resident < before + slack) return;
  malloc_trim(0);
  makeRoom();
  before = systemsView().resident;
}

void keepMemoryReady(int64_t bytes) {
  if (!reusesBlocks) return;
  constexpr int64_t blockSize = 5 << 20;      // room for a usual texture
  int64_t page = sysconf(_SC_PAGESIZE);
  std::vector<std::unique_ptr<char[]>> blocks;
  for (; bytes > 0; bytes -= blockSize) {
    volatile char* block = blocks.emplace_back(new char[blockSize]).get();
    for (int64_t place = 0; place < blockSize; place += page) block[place] = 0;
  }
}
