#include "game/core/hex/cube_index.h"

#include <fmt/format.h>

namespace {
// Returns half of a number. An odd number is rounded down: 5 gives 2, and -5 gives -3.
int32_t HalfRoundedDown(int32_t number) {
  int32_t remainder = number & 1;  // unlike number % 2, this is 1 also for negative numbers
  return (number - remainder) / 2;
}
int32_t HalfRoundedUp(int32_t number) {
  int32_t remainder = number & 1;
  return (number + remainder) / 2;
}
}  // namespace

// Mixes x and y, so that neighbouring tiles get different numbers. z isn't needed, because it follows from x and
// y.
int32_t CubeIndex::GetHashCode() const {
  constexpr uint32_t salt = 663608960;
  auto hash = static_cast<uint32_t>(x);
  uint32_t mixed = (hash << 6) + static_cast<uint32_t>(x >> 2) + static_cast<uint32_t>(y) + salt;
  return static_cast<int32_t>(hash ^ mixed);
}

Text CubeIndex::ToString() const { return fmt::format("[{},{},{}]", x, y, z); }

// These functions convert between cube coordinates and rows and columns.
//
// In cube coordinates, each column is shifted by half a tile against the one before it, so column 4 is shifted by 2
// tiles against column 0. In a grid of rows and columns, only every second column is shifted, by half a tile. So the
// conversion must add or subtract half of the column's number. For grids with shifted rows, the same holds for rows.
OffsetIndex CubeToOddFlat(const CubeIndex& cube) { return {.row = cube.z + HalfRoundedDown(cube.x), .col = cube.x}; }
OffsetIndex CubeToEvenFlat(const CubeIndex& cube) { return {.row = cube.z + HalfRoundedUp(cube.x), .col = cube.x}; }
OffsetIndex CubeToOddPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfRoundedDown(cube.z)}; }
OffsetIndex CubeToEvenPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfRoundedUp(cube.z)}; }
CubeIndex OddFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfRoundedDown(offset.col)}; }
CubeIndex EvenFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfRoundedUp(offset.col)}; }
CubeIndex OddPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfRoundedDown(offset.row), offset.row}; }
CubeIndex EvenPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfRoundedUp(offset.row), offset.row}; }
