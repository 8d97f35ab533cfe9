// Basic types of the board, which the server uses, too: CellPosition, CellGrid with one value for each cell, and
// functions that tell whether a FigureType is a colour, a block and so on.
#pragma once
#include <array>
#include <cstdlib>
#include <stdexcept>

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

// The steps from a cell to its eight neighbours: first the four beside it, and then the diagonal ones. The search
// for hints tries them in this order.
inline constexpr std::array<CellPosition, 8> neighborSteps{
    {{0, 1}, {-1, 0}, {0, -1}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};

// Holds one value for each cell: `types[x, y]` or `types[position]`. A position outside the board throws.
template <class T>
class CellGrid {
 public:
  explicit CellGrid(const T& everywhere = {}) { _values.fill(everywhere); }

  auto& operator[](this auto& self, int x, int y) { return self._values[IndexOf({x, y})]; }
  auto& operator[](this auto& self, CellPosition at) { return self[at.x, at.y]; }
  auto begin(this auto& self) { return self._values.begin(); }  // row by row
  auto end(this auto& self) { return self._values.end(); }
  bool operator==(const CellGrid&) const = default;

 private:
  static size_t IndexOf(CellPosition at) {
    if (!at.IsOnBoard()) throw std::out_of_range("a cell outside the board");
    return boardSide * at.y + at.x;
  }

  std::array<T, boardSide * boardSide> _values;
};

// All positions, row by row from the top left.
inline constexpr auto allCells = [] {
  std::array<CellPosition, boardSide * boardSide> cells;
  for (int i = 0; i < boardSide * boardSide; ++i) cells[i] = {i % boardSide, i / boardSide};
  return cells;
}();

// A FigureType can be a figure or a block. These functions tell to which group a type belongs.
namespace FigureKind {
inline bool IsColor(FigureType type) { return type >= FigureType::fire && type <= FigureType::beast; }
// Returns true for a bonus figure, which fits chains of every colour and counts for several hits.
inline bool IsBonusFigure(FigureType type) { return type >= FigureType::X3 && type <= FigureType::X9; }

// These functions return true for three kinds of blocks. A soft block is a crate, which breaks after some hits.
// Dynamite explodes after some turns. A flashlight is a lantern: when it breaks, the cells around it become dark.
inline bool IsSoftBlock(FigureType type) {
  return type >= FigureType::soft_block_1 && type <= FigureType::soft_block_6;
}
inline bool IsDynamite(FigureType type) { return type >= FigureType::dynamit_1 && type <= FigureType::dynamit_3; }
inline bool IsFlashlight(FigureType type) {
  return type == FigureType::flash_light_0 || type == FigureType::flash_light_1;
}

// Returns whether both figures can be in one chain. They must have the same type, or one of them must be a bonus
// figure. Two bonus figures can't be in one chain.
inline bool CanShareChain(FigureType one, FigureType other) {
  bool areBothBonus = IsBonusFigure(one) && IsBonusFigure(other);
  if (areBothBonus) return false;
  return IsBonusFigure(one) || IsBonusFigure(other) || one == other;
}

// Returns true for figures, which can fall, and false for blocks, which can't.
inline bool IsFigure(FigureType type) {
  // The enum FigureType lists the figures first, up to the figure `stone`. Then come the blocks, and two more
  // figures among them.
  bool isListedBeforeBlocks = type <= FigureType::stone && type != FigureType::none;
  return isListedBeforeBlocks || type == FigureType::mut_tablet || type == FigureType::flask_rage;
}

// Returns whether a chain with this figure lowers the gauge of an anomaly.
inline bool IsRemedy(FigureType type) {
  return type == FigureType::rad_tablet || type == FigureType::keyboard || type == FigureType::mut_tablet;
}
}  // namespace FigureKind
