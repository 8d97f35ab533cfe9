#include "game/core/hex/cube_index.h"

#include <fmt/format.h>

namespace {
// To convert between the two kinds of coordinates, half of the line's number is added or subtracted, because each
// line is shifted by half a tile. The half of an odd number is rounded: the half of 5 is 2 in grids whose odd
// lines are shifted, and 3 in grids whose even lines are shifted.
int32_t HalfRoundedDown(int32_t line) {
  int32_t remainder = line & 1;  // unlike line % 2, this is 1 also for negative numbers
  return (line - remainder) / 2;
}
int32_t HalfRoundedUp(int32_t line) {
  int32_t remainder = line & 1;
  return (line + remainder) / 2;
}
}  // namespace

int32_t CubeIndex::GetHashCode() const {
  constexpr uint32_t salt = 663608960;
  auto hash = static_cast<uint32_t>(x);
  uint32_t mixed = (hash << 6) + static_cast<uint32_t>(x >> 2) + static_cast<uint32_t>(y) + salt;
  return static_cast<int32_t>(hash ^ mixed);
}

Text CubeIndex::ToString() const { return fmt::format("[{},{},{}]", x, y, z); }

OffsetIndex CubeToOddFlat(const CubeIndex& cube) { return {.row = cube.z + HalfRoundedDown(cube.x), .col = cube.x}; }
OffsetIndex CubeToEvenFlat(const CubeIndex& cube) { return {.row = cube.z + HalfRoundedUp(cube.x), .col = cube.x}; }
OffsetIndex CubeToOddPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfRoundedDown(cube.z)}; }
OffsetIndex CubeToEvenPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfRoundedUp(cube.z)}; }
CubeIndex OddFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfRoundedDown(offset.col)}; }
CubeIndex EvenFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfRoundedUp(offset.col)}; }
CubeIndex OddPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfRoundedDown(offset.row), offset.row}; }
CubeIndex EvenPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfRoundedUp(offset.row), offset.row}; }
