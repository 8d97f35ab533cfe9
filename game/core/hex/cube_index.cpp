#include "game/core/hex/cube_index.h"

#include <fmt/format.h>

namespace {
// Half of the way to a place, without the half tile by which odd or even lines are shifted.
int32_t HalfOdd(int32_t line) { return (line - (line & 1)) / 2; }
int32_t HalfEven(int32_t line) { return (line + (line & 1)) / 2; }
}  // namespace

int32_t CubeIndex::GetHashCode() const {
  constexpr uint32_t salt = 663608960;
  auto high = static_cast<uint32_t>(x);
  return static_cast<int32_t>(high ^ (static_cast<uint32_t>(y) + (high << 6) + static_cast<uint32_t>(x >> 2) + salt));
}

Text CubeIndex::ToString() const { return fmt::format("[{},{},{}]", x, y, z); }

OffsetIndex CubeToOddFlat(const CubeIndex& cube) { return {.row = cube.z + HalfOdd(cube.x), .col = cube.x}; }
OffsetIndex CubeToEvenFlat(const CubeIndex& cube) { return {.row = cube.z + HalfEven(cube.x), .col = cube.x}; }
OffsetIndex CubeToOddPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfOdd(cube.z)}; }
OffsetIndex CubeToEvenPointy(const CubeIndex& cube) { return {.row = cube.z, .col = cube.x + HalfEven(cube.z)}; }
CubeIndex OddFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfOdd(offset.col)}; }
CubeIndex EvenFlatToCube(const OffsetIndex& offset) { return {offset.col, offset.row - HalfEven(offset.col)}; }
CubeIndex OddPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfOdd(offset.row), offset.row}; }
CubeIndex EvenPointyToCube(const OffsetIndex& offset) { return {offset.col - HalfEven(offset.row), offset.row}; }
