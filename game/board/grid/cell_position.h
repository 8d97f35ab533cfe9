// Places on the board: x is the column from the left, y the row from the top.
#pragma once
#include <array>
#include <cstdlib>

#include "game/core/enums.h"

inline constexpr int boardSide = 6;

struct CellPosition {
  int x = 0, y = 0;

  CellPosition operator+(CellPosition step) const { return {x + step.x, y + step.y}; }
  bool operator==(const CellPosition&) const = default;
  bool IsOnBoard() const { return x >= 0 && x < boardSide && y >= 0 && y < boardSide; }
  bool IsNeighbor(CellPosition other, bool diagonal) const {
    int across = std::abs(x - other.x), down = std::abs(y - other.y);
    return across + down == 1 || (diagonal && across == 1 && down == 1);
  }
};

// The steps to the eight neighbours, the straight ones first. Hints are looked for in this order.
inline constexpr std::array<CellPosition, 8> neighborSteps{
    {{0, 1}, {-1, 0}, {0, -1}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};

// One value for each cell: `types[x, y]`. A place outside the board throws.
template <class T>
class CellGrid {
 public:
  explicit CellGrid(const T& everywhere = {}) { _values.fill(everywhere); }

  auto& operator[](this auto& self, int x, int y) {
    return self._values.at(CellPosition{x, y}.IsOnBoard() ? boardSide * y + x : size_t(-1));
  }
  auto& operator[](this auto& self, CellPosition at) { return self[at.x, at.y]; }
  auto begin(this auto& self) { return self._values.begin(); }             // row by row
  auto end(this auto& self) { return self._values.end(); }
  bool operator==(const CellGrid&) const = default;

 private:
  std::array<T, boardSide * boardSide> _values;
};

// All places, row by row from the top left.
inline constexpr auto allCells = [] {
  std::array<CellPosition, boardSide * boardSide> cells;
  for (int i = 0; i < boardSide * boardSide; ++i) cells[i] = {i % boardSide, i / boardSide};
  return cells;
}();

// The families of what a cell can hold.
namespace FigureKind {
inline bool IsColor(FigureType type) { return type >= FigureType::fire && type <= FigureType::beast; }
inline bool IsWild(FigureType type) { return type >= FigureType::X3 && type <= FigureType::X9; }
inline bool IsSoftBlock(FigureType type) {
  return type >= FigureType::soft_block_1 && type <= FigureType::soft_block_6;
}
inline bool IsDynamite(FigureType type) { return type >= FigureType::dynamit_1 && type <= FigureType::dynamit_3; }
inline bool IsFlashlight(FigureType type) {
  return type == FigureType::flash_light_0 || type == FigureType::flash_light_1;
}
// One kind to a chain, and one Wild at most.
inline bool CanShareChain(FigureType one, FigureType other) {
  return IsWild(one) ? !IsWild(other) : IsWild(other) || one == other;
}
// All that falls.
inline bool IsFigure(FigureType type) {
  return (type <= FigureType::stone && type != FigureType::none) || type == FigureType::mut_tablet ||
         type == FigureType::flask_rage;
}
}  // namespace FigureKind
