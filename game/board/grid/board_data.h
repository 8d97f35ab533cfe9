// The content of the board as the server has sent it. Each cell has a type (a figure or a block) and an extra type
// (a mark on it, such as ice or a mine). After each move, the battle stores the server's new map here:
//
//   data->ChangeMap(answer->ret_map, answer->ret_map_ext);
//
//   Command landed;
//   board->UpdateBoard(landed);  // shows the new map, and lets figures fall
//   co_await landed;             // returns when all figures have landed
#pragma once
#include "game/board/grid/cell_position.h"

class BoardData {
 public:
  // Stores a new map. `map` has a code for the type of each cell, for example "1,1,3,X5,…", and `mapExt` one for
  // the extra type. If one of the texts is empty, its types don't change.
  void ChangeMap(const Text& map, const Text& mapExt);
  // Restores the types that ChangeMap() has stored last. This undoes all later calls of SetType and SetExtType.
  void Reset();
  const Text& Map() const { return _map; }
  const Text& MapExt() const { return _mapExt; }

  const CellGrid<FigureType>& BlockTypes() const { return _boardTypes; }  // contains figures, too
  const CellGrid<ExtBlockType>& BlockExtTypes() const { return _extBoardTypes; }
  void SetType(int x, int y, FigureType type) { _boardTypes[x, y] = type; }
  void SetExtType(int x, int y, ExtBlockType type) { _extBoardTypes[x, y] = type; }

  bool HasFigureType(FigureType type) const;
  bool HasBlockForHammer() const;  // a soft block or a stone

 private:
  Text _map, _mapExt;
  CellGrid<FigureType> _boardTypes{FigureType::none};
  CellGrid<ExtBlockType> _extBoardTypes{ExtBlockType::none};
};
