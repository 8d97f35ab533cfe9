// The memory that pictures are painted in.
#include "engine/draw/atlas.h"

namespace {
constexpr size_t leastRecycled = 1u << 15, mostRecycled = 11u << 18;      // pixels

std::vector<uint32_t> recycled;
}  // namespace

Pixels::Pixels(int width, int height) : width(width), height(height) {
  size_t count = static_cast<size_t>(width) * static_cast<size_t>(height);
  if (count >= leastRecycled && count <= mostRecycled) {
    colors = std::exchange(recycled, {});
    // Reserves 11 MiB (2,883,584 pixels of 4 bytes) even for a smaller picture, so that the buffer
    // fits any later one in this range. recycle() recognises it by this exact capacity.
    colors.reserve(mostRecycled);
  }
  colors.assign(count, 0);
}

void Pixels::recycle() && {
  if (colors.capacity() == mostRecycled) recycled = std::move(colors);
}

// Assigns a new vector, because clear() would keep the memory allocated.
void Pixels::dropRecycled() { recycled = std::vector<uint32_t>(); }
