#include "engine/device/memory.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <fstream>
#include <memory>
#include <vector>

namespace {
constexpr int heapRoom = 512 << 20;

MemoryInUse systemsView() {
  int64_t pages = 0, residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return {.reserved = pages * sysconf(_SC_PAGESIZE), .resident = residentPages * sysconf(_SC_PAGESIZE)};
}
}  // namespace

MemoryInUse memoryInUse() {
  auto memory = systemsView();
  auto heap = mallinfo2();
  memory.heap = static_cast<int64_t>(heap.uordblks + heap.hblkhd);
  return memory;
}

void reuseLargeBlocks() {
  constexpr int largestBlock = 32 << 20, usualPad = 128 << 10;
  mallopt(M_MMAP_THRESHOLD, largestBlock);
  mallopt(M_TRIM_THRESHOLD, 2 * heapRoom);
  // The heap grows once, by addresses only, so that the advice holds for all of it.
  auto* start = static_cast<char*>(sbrk(0));
  mallopt(M_TOP_PAD, heapRoom);
  void* volatile block = malloc(largestBlock / 2);
  free(block);
  mallopt(M_TOP_PAD, usualPad);
  madvise(start, static_cast<size_t>(static_cast<char*>(sbrk(0)) - start), MADV_HUGEPAGE);
}

void returnFreeMemory(int64_t slack) {
  static int64_t before = systemsView().resident;
  if (slack > 0 && systemsView().resident < before + slack) return;
  malloc_trim(2 * heapRoom);
  before = systemsView().resident;
}

void keepMemoryReady(int64_t bytes) {
  constexpr int64_t blockSize = 5 << 20;      // room for a usual texture
  int64_t page = sysconf(_SC_PAGESIZE);
  std::vector<std::unique_ptr<char[]>> blocks;
  for (; bytes > 0; bytes -= blockSize) {
    volatile char* block = blocks.emplace_back(new char[blockSize]).get();
    for (int64_t place = 0; place < blockSize; place += page) block[place] = 0;
  }
}
