/*
 * Keeps the last non-empty map texts beside the grids filled from them, so that changes to single
 * cells can be undone.
 */
#include "game/board/grid/board_data.h"

#include <algorithm>

#include "game/board/grid/game_helper.h"

void BoardData::ChangeMap(const Text& map, const Text& mapExt) {
  // An empty text must not replace the stored one, because Reset() needs the last full map.
  if (!map.empty()) _map = map;
  if (!mapExt.empty()) _mapExt = mapExt;
  GameHelper::SetMap(map, _boardTypes);
  GameHelper::SetExtMap(mapExt, _extBoardTypes);
}

void BoardData::Reset() {
  GameHelper::SetMap(_map, _boardTypes);
  GameHelper::SetExtMap(_mapExt, _extBoardTypes);
}

bool BoardData::HasFigureType(FigureType type) const {
  return std::ranges::find(_boardTypes, type) != _boardTypes.end();
}

bool BoardData::HasBlockForHammer() const {
  return HasFigureType(FigureType::stone) || std::ranges::any_of(_boardTypes, FigureKind::IsSoftBlock);
}
