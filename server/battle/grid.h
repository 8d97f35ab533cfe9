// The board of a battle on the server. The client takes only the new figures from the answer, and lets the others
// fall by itself. So the server and the client must play a chain in exactly the same way.
//
//   if (!grid.isChain(path)) return;
//   TakenChain chain = grid.take(path);           // empties these cells
//   grid.settle(dice);                            // lets figures fall into them, and adds new ones
//
// No block is ever put beside another one, so that figures can reach every cell.
#pragma once
#include <functional>

#include "game/board/grid/cell_position.h"
#include "server/common/dice.h"

using Cells = List<CellPosition>;

// The content of one cell: a figure or a block, and a mark on it.
struct Square {
  FigureType token = FigureType::none;
  ExtBlockType mark = ExtBlockType::none;

  bool isEmpty() const { return token == FigureType::none; }
  bool isFigure() const { return FigureKind::IsFigure(token); }  // falls; a stone is a figure, too
  bool isBlock() const { return !isEmpty() && !isFigure(); }
  bool isPlain() const { return FigureKind::IsColor(token) && mark == ExtBlockType::none; }
  bool canBeChained() const { return isFigure() && token != FigureType::stone && mark != ExtBlockType::freeze; }
  bool operator==(const Square&) const = default;
};

// Returns the soft block that breaks after this number of hits, from 1 to 6.
FigureType softBlock(int hits);
// Returns after how many hits this soft block breaks: 3 for `soft_block_3`.
int hitsNeeded(FigureType softBlock);

// The figures and blocks that a chain has taken off the board. All figures of a chain have the same type, except a
// Wild (X3, X5 or X9), which fits every type.
struct TakenChain {
  List<Square> figures;                   // in the order in which the player drew them
  FigureType kind = FigureType::none;     // the type of the figures
  FigureType wild = FigureType::none;     // the Wild that was in the chain
  FigureType newWild = FigureType::none;  // the Wild that the chain has left on the board
  List<Square> broken;                    // what has broken beside the chain: soft blocks, stones and fireworks

  // The value of the anomaly's bar (Battle::bar) before the player's chain. The caller of take() sets this, because
  // the board doesn't know the bar.
  int barBefore = 0;
};

class BattleGrid {
 public:
  int direction = 0;                   // where the figures fall: 0 down, 1 left, 2 up, 3 right
  FigureType drop = FigureType::none;  // a special figure: about one in 8 new figures is of this type

  BattleGrid() = default;  // an empty board
  // Reads a board from the texts that map() and marks() return. Each text has one code for each cell, row by row:
  //   map      "1,2,X3,S2,…"     the figures and blocks (FigureType)
  //   marks    "0,0,FRZ,0,…"     the marks on them (ExtBlockType)
  // GameHelper (game/board/grid/game_helper.h) knows all codes.
  explicit BattleGrid(const Text& map, const Text& marks = "");
  // Returns a board with figures only.
  static BattleGrid ofColors(Dice& dice);
  // Returns a board with figures and with the soft blocks of this level. Against a boss, it also has hard blocks
  // in the corners.
  static BattleGrid forLevel(int level, bool isBoss, Dice& dice);
  Text map() const;
  Text marks() const;
  bool operator==(const BattleGrid&) const = default;

  Square& operator[](CellPosition at) { return squares_[at]; }
  const Square& operator[](CellPosition at) const { return squares_[at]; }
  // Return the cells that match, row by row.
  Cells where(const std::function<bool(const Square&)>& matches) const;
  Cells with(FigureType token) const;
  Cells with(ExtBlockType mark) const;

  // A turn.
  bool isChain(const Cells& path) const;
  // Empties the cells of the chain, hits the blocks beside them, and leaves a Wild if the chain is long.
  TakenChain take(const Cells& path);
  // Lets the figures fall into the empty cells, and fills the rest with new ones. Returns the cells of the new
  // figures.
  Cells settle(Dice& dice);
  // The two steps of settle().
  void fall();
  Cells fill(Dice& dice);

  // Hits the soft block, stone, firework or lantern in this cell once. Returns the piece if it has broken, and
  // otherwise an empty Square.
  Square hit(CellPosition at);
  // Put a piece or a mark on up to `count` random plain figures, and return their cells. Blocks are put only where
  // they can't stop falling figures.
  Cells put(Square piece, int count, Dice& dice);
  Cells put(ExtBlockType mark, int count, Dice& dice);
  // Returns whether you can put a block into this cell without stopping falling figures.
  bool canHoldBlock(CellPosition at) const;
  // Returns whether the four cells beside this one are free of blocks. canHoldBlock() checks this, too.
  bool hasNoBlockBeside(CellPosition at) const;
  // Empties the cells. Call settle() afterwards.
  void clear(const Cells& cells);
  void unmark(ExtBlockType mark);
  // Returns the cell and its neighbours, up to nine cells.
  static Cells around(CellPosition centre);

  // Returns whether the player can begin a chain outside the top left 3×3 cells, which the anomaly `blockage` can
  // cover.
  bool hasFreePair() const;
  // Gives the plain figures new random colours, until the player can begin a chain.
  void shuffle(Dice& dice);
  void paint(FigureType from, FigureType to);
  // Returns the longest of `tries` random chains, or an empty list if there is no chain.
  Cells bestChain(int tries, Dice& dice) const;

 private:
  List<Square> hitBeside(const Cells& path);
  bool fallOneStep();
  bool fallInto(CellPosition at);
  bool moveFigure(CellPosition from, CellPosition to);
  bool canFollow(const Cells& path, CellPosition next) const;
  Cells followers(const Cells& path) const;
  Cells chainStarts() const;
  Cells randomChain(CellPosition start, Dice& dice) const;

  CellGrid<Square> squares_;
};

// Reads a list of cells. Each is written as "column:row", for example "0:0,1:1". Returns an empty list if the
// text isn't valid, or if a cell isn't on the board.
Cells cellsOf(std::string_view text);
Text textOf(const Cells& cells);
