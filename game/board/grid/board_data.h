// The content of the board as the server has sent it. A battle stores each new map here, and then calls a
// function of Board that shows it. Each cell has a type (a figure or a block) and an extra type (a mark on it,
// such as ice or a mine).
#pragma once
#include "game/board/grid/cell_position.h"

class BoardData {
 public:
  // Stores a new map. `map` contains the type of each cell, and `mapExt` the extra type. game_helper.h describes
  // their format. If a text is empty, these types stay as they are.
  void ChangeMap(const Text& map, const Text& mapExt);
  // Undoes all calls of SetType and SetExtType since the last call of ChangeMap.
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
