// Positions on the board, a grid with one value for each cell, and the groups of FigureType. The server uses them too.
#pragma once
#include <array>
#include <cstdlib>

#include "game/core/enums.h"

inline constexpr int boardSide = 6;

struct CellPosition {
  int x = 0;  // the column, from the left
  int y = 0;  // the row, from the top

  CellPosition operator+(CellPosition step) const { return {x + step.x, y + step.y}; }
  bool operator==(const CellPosition&) const = default;
  bool IsOnBoard() const { return x >= 0 && x < boardSide && y >= 0 && y < boardSide; }
  bool IsNeighbor(CellPosition other, bool diagonal) const {
    int columns = std::abs(x - other.x);
    int rows = std::abs(y - other.y);
    bool isStraight = columns + rows == 1;
    bool isDiagonal = columns == 1 && rows == 1;
    return isStraight || (diagonal && isDiagonal);
  }
};

// The steps from a cell to its eight neighbours, the straight ones first. The search for hints tries them in this
// order.
inline constexpr std::array<CellPosition, 8> neighborSteps{
    {{0, 1}, {-1, 0}, {0, -1}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};

// Holds one value for each cell: `types[x, y]` or `types[position]`. A position outside the board throws.
template <class T>
class CellGrid {
 public:
  explicit CellGrid(const T& everywhere = {}) { _values.fill(everywhere); }

  auto& operator[](this auto& self, int x, int y) { return self._values.at(IndexOf({x, y})); }
  auto& operator[](this auto& self, CellPosition at) { return self[at.x, at.y]; }
  auto begin(this auto& self) { return self._values.begin(); }  // row by row
  auto end(this auto& self) { return self._values.end(); }
  bool operator==(const CellGrid&) const = default;

 private:
  static constexpr size_t outside = -1;  // an index for which std::array::at throws
  static size_t IndexOf(CellPosition at) { return at.IsOnBoard() ? boardSide * at.y + at.x : outside; }

  std::array<T, boardSide * boardSide> _values;
};

// All positions, row by row from the top left.
inline constexpr auto allCells = [] {
  std::array<CellPosition, boardSide * boardSide> cells;
  for (int i = 0; i < boardSide * boardSide; ++i) cells[i] = {i % boardSide, i / boardSide};
  return cells;
}();

// FigureType names everything that a cell can hold. These functions tell its groups.
namespace FigureKind {
inline bool IsColor(FigureType type) { return type >= FigureType::fire && type <= FigureType::beast; }
// A bonus figure. It fits chains of every colour, and counts for several hits.
inline bool IsBonusFigure(FigureType type) { return type >= FigureType::X3 && type <= FigureType::X9; }
inline bool IsSoftBlock(FigureType type) {
  return type >= FigureType::soft_block_1 && type <= FigureType::soft_block_6;
}
inline bool IsDynamite(FigureType type) { return type >= FigureType::dynamit_1 && type <= FigureType::dynamit_3; }
inline bool IsFlashlight(FigureType type) {
  return type == FigureType::flash_light_0 || type == FigureType::flash_light_1;
}

// A chain consists of figures of one type and at most one bonus figure.
inline bool CanShareChain(FigureType one, FigureType other) {
  bool areBothWild = IsBonusFigure(one) && IsBonusFigure(other);
  if (areBothWild) return false;
  return IsBonusFigure(one) || IsBonusFigure(other) || one == other;
}

// Returns whether this is a figure, which falls, and not a block, which stays where it is.
inline bool IsFigure(FigureType type) {
  bool isListedBeforeBlocks = type <= FigureType::stone && type != FigureType::none;
  return isListedBeforeBlocks || type == FigureType::mut_tablet || type == FigureType::flask_rage;
}
}  // namespace FigureKind
