// What the server says lies on the board. Battles put every new map here; the board then shows the difference.
#pragma once
#include "game/board/grid/cell_position.h"

class BoardData {
 public:
  void Init(const Text& map, const Text& mapExt) { ChangeMap(map, mapExt); }
  void ChangeMap(const Text& map, const Text& mapExt);     // an empty text leaves its grid as it is
  void Reset();                                            // back to the last maps, whatever was set since
  const Text& Map() const { return _map; }
  const Text& MapExt() const { return _mapExt; }

  const CellGrid<FigureType>& BlockTypes() const { return _boardTypes; }
  const CellGrid<ExtBlockType>& BlockExtTypes() const { return _extBoardTypes; }
  void SetType(int x, int y, FigureType type) { _boardTypes[x, y] = type; }
  void SetExtType(int x, int y, ExtBlockType type) { _extBoardTypes[x, y] = type; }

  bool HasFigureType(FigureType type) const;
  bool HasBlockForHammer() const;                          // a soft block or a stone

 private:
  Text _map, _mapExt;
  CellGrid<FigureType> _boardTypes{FigureType::none};
  CellGrid<ExtBlockType> _extBoardTypes{ExtBlockType::none};
};
