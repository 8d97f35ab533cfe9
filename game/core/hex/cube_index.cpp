#include "game/core/hex/cube_index.h"

#include <fmt/format.h>

namespace {
// To convert between CubeIndex and OffsetIndex, half the number of the tile's column is needed, or of its row if
// the rows are shifted. The half of an odd number is rounded: 5 becomes 2 in "odd" grids, and 3 in "even" ones.
int32_t HalfRoundedDown(int32_t number) {
  int32_t remainder = number & 1;  // unlike number % 2, this is 1 also for negative numbers
  return (number - remainder) / 2;
}
int32_t HalfRoundedUp(int32_t number) {
  int32_t remainder = number & 1;
  return (number + remainder) / 2;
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
