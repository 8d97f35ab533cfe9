// The board as the server keeps it. The client lets figures fall by itself and takes only the new ones from a map, so
// both must play a chain alike, step for step. No block is ever put side by side with another: then no cell is cut off.
#pragma once
#include <functional>

#include "game/board/grid/cell_position.h"

// A number from 0 to `below` - 1.
using Chance = std::function<int(int below)>;
using Cells = List<CellPosition>;

// What lies in one cell.
struct Square {
  FigureType token = FigureType::none;
  ExtBlockType mark = ExtBlockType::none;

  bool isEmpty() const { return token == FigureType::none; }
  bool isFigure() const { return FigureKind::IsFigure(token); }
  bool isBlock() const { return !isEmpty() && !isFigure(); }
  bool isPlain() const { return FigureKind::IsColor(token) && mark == ExtBlockType::none; }
  bool canBeChained() const { return isFigure() && token != FigureType::stone && mark != ExtBlockType::freeze; }
  bool operator==(const Square&) const = default;
};

FigureType softBlock(int hits);  // 1 to 6

// What a chain has taken off the board.
struct TakenChain {
  List<Square> figures;  // in the order of drawing
  FigureType kind = FigureType::none;  // of all but the Wild
  FigureType wild = FigureType::none;  // the one that was in it
  FigureType newWild = FigureType::none;  // the one that it has left
  List<Square> broken;  // soft blocks, stones and fireworks that went with it
};

class BattleGrid {
 public:
  int direction = 0;  // figures fall 0 down, 1 left, 2 up, 3 right
  FigureType drop = FigureType::none;  // one new figure in 8 is this

  BattleGrid() = default;  // empty
  explicit BattleGrid(const Text& map, const Text& marks = "");
  static BattleGrid ofColors(const Chance& chance);
  static BattleGrid plain(int level, bool isBoss, const Chance& chance);  // with that level's soft blocks
  Text map() const;
  Text marks() const;
  bool operator==(const BattleGrid&) const = default;

  Square& operator[](CellPosition at) { return squares_[at]; }
  const Square& operator[](CellPosition at) const { return squares_[at]; }
  Cells where(const std::function<bool(const Square&)>& holds) const;  // row by row
  Cells with(FigureType token) const;
  Cells with(ExtBlockType mark) const;

  // A turn is `isChain`, `take`, `settle`.
  bool isChain(const Cells& path) const;
  TakenChain take(const Cells& path);  // empties its cells, hits their neighbours, leaves the Wild
  Cells settle(const Chance& chance);  // `fall`, then `fill`
  void fall();
  Cells fill(const Chance& chance);  // the cells of the new figures

  // One hit on a soft block, stone, firework or lantern. What it has broken, else an empty slot.
  Square hit(CellPosition at);
  // On up to `count` random plain figures; the cells that got it. Blocks keep their distance and spare the top row.
  Cells put(Square what, int count, const Chance& chance);
  Cells put(ExtBlockType mark, int count, const Chance& chance);
  bool hasRoomForBlock(CellPosition at) const;  // no block at its sides
  void clear(const Cells& cells);  // `settle` afterwards
  void unmark(ExtBlockType mark);
  static Cells around(CellPosition centre);  // its 3×3, as far as that is on the board

  bool hasFreePair() const;  // a chain that lies outside the top left 3×3, where the sail may hang
  void shuffle(const Chance& chance);  // new colours for the plain figures, until there is a free pair
  void paint(FigureType from, FigureType to);
  Cells bestChain(int walks, const Chance& chance) const;  // of so many random ones; empty without any

 private:
  bool fallInto(CellPosition at);
  bool canFollow(const Cells& path, CellPosition next) const;
  Cells followers(const Cells& path) const;
  Cells putWhere(Cells free, int count, const Chance& chance, const std::function<bool(CellPosition)>& place);

  CellGrid<Square> squares_;
};

// "0:0,1:1". None when any piece isn't a cell of the board.
Cells cellsOf(std::string_view text);
Text textOf(const Cells& cells);
