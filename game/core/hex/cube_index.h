// CubeIndex is the position of a tile in a grid of hexagons. It has three coordinates, one for each direction in
// which hexagons lie in a row. Their sum is always 0, because a step to a neighbour adds 1 to one coordinate and
// subtracts 1 from another.
#pragma once
#include "engine/core/base.h"

struct CubeIndex {
  int32_t x = 0, y = 0, z = 0;

  CubeIndex() = default;
  CubeIndex(int32_t x, int32_t y, int32_t z) : x(x), y(y), z(z) {}
  // Computes y from x and z, because the three coordinates always add up to 0.
  CubeIndex(int32_t x, int32_t z) : x(x), y(-x - z), z(z) {}

  CubeIndex operator+(const CubeIndex& other) const { return {x + other.x, y + other.y, z + other.z}; }
  bool operator==(const CubeIndex&) const = default;

  int32_t GetHashCode() const;
  Text ToString() const;                 // "[1,-1,0]"
};

// The position of a hexagonal tile as a row and a column. In such a grid, every second row or column is shifted
// by half a tile. The names of the functions below tell which ones are shifted in your grid:
//
//   Flat      tiles with a flat top: columns are shifted
//   Pointy    tiles with a corner at the top: rows are shifted
//   Odd       the columns or rows 1, 3, 5 … are shifted
//   Even      the columns or rows 0, 2, 4 … are shifted
struct OffsetIndex {
  int32_t row = 0, col = 0;
  bool operator==(const OffsetIndex&) const = default;
};
OffsetIndex CubeToOddFlat(const CubeIndex& cube);
OffsetIndex CubeToEvenFlat(const CubeIndex& cube);
OffsetIndex CubeToOddPointy(const CubeIndex& cube);
OffsetIndex CubeToEvenPointy(const CubeIndex& cube);
CubeIndex OddFlatToCube(const OffsetIndex& offset);
CubeIndex EvenFlatToCube(const OffsetIndex& offset);
CubeIndex OddPointyToCube(const OffsetIndex& offset);
CubeIndex EvenPointyToCube(const OffsetIndex& offset);
