// Places in a field of hexagons: three coordinates whose sum is 0.
#pragma once
#include "engine/core/base.h"

struct CubeIndex {
  int32_t x = 0, y = 0, z = 0;

  CubeIndex() = default;
  CubeIndex(int32_t x, int32_t y, int32_t z) : x(x), y(y), z(z) {}
  CubeIndex(int32_t x, int32_t z) : x(x), y(-x - z), z(z) {}

  CubeIndex operator+(const CubeIndex& other) const { return {x + other.x, y + other.y, z + other.z}; }
  bool operator==(const CubeIndex&) const = default;
  int32_t GetHashCode() const;
  Text ToString() const;                         // "[1,-1,0]"
};

// The same places in rows and columns. Every second column of flat tiles, or row of pointy ones, is shifted by half a
// tile: the odd or the even ones.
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
