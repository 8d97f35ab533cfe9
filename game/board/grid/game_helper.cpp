#include "game/board/grid/game_helper.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>

#include "engine/core/text.h"
#include "game/core/append_to.h"

namespace {
// The codes that the server's maps of the board use for the types in the cells. The first list has the order of the
// enum FigureType, and the second list that of ExtBlockType.
constexpr std::string_view figureCodes[] = {"1",  "3",  "2",  "4",  "5",  "X3", "X5", "X9", "0",  "A",  "P",
                                            "K",  "R",  "H",  "E",  "C",  "TE", "S1", "S2", "S3", "S4", "S5",
                                            "S6", "F0", "F1", "P2", "VO", "RF", "D1", "D2", "D3"};
constexpr std::string_view overlayCodes[] = {"0",  "SP",  "SB",  "MINE", "FRZ", "RAD",  "GO",  "VI",
                                             "ZH", "MUT", "LAV", "ASH",  "LVB", "FIRE", "REP", "AMMO"};

// Reads the server's map of the board into `grid`. The map has a code for each cell, for example "F1,K,K,…". `codes`
// has the order of the enum `Type`, so the position of a code there is the value of its type.
template <class Type>
void ReadMap(std::string_view text, std::span<const std::string_view> codes, CellGrid<Type>& grid) {
  if (text.empty()) return;  // the server sends no map if nothing has changed

  for (auto& value : grid) {
    std::string_view code = takePart(text, ',');  // removes the code from the text
    auto index = std::ranges::find(codes, code) - codes.begin();
    bool isKnown = index < std::ssize(codes);
    value = isKnown ? static_cast<Type>(index) : Type::none;  // the codes have the order of the enum
  }
}

template <class Type>
Text WriteMap(const CellGrid<Type>& grid, std::span<const std::string_view> codes) {
  Text text;
  for (auto value : grid) AppendTo(text, ',', codes[static_cast<size_t>(value)]);
  return text;
}

// Reads a whole number, such as "3", "+3" or "-3". Returns 0 if the text isn't one.
int ReadCoordinate(std::string_view text) {
  text = trimmed(text);
  bool hasPlusSign = text.starts_with('+') && !text.starts_with("+-");
  if (hasPlusSign) text.remove_prefix(1);
  return numberOf<int>(text).value_or(0);
}

CellPosition ReadPosition(std::string_view piece) {
  if (!piece.contains(':')) return {};

  int x = ReadCoordinate(takePart(piece, ':'));
  int y = ReadCoordinate(takePart(piece, ':'));
  return {x, y};
}
}  // namespace

void GameHelper::SetMap(std::string_view text, CellGrid<FigureType>& grid) { ReadMap(text, figureCodes, grid); }
void GameHelper::SetExtMap(std::string_view text, CellGrid<ExtBlockType>& grid) { ReadMap(text, overlayCodes, grid); }
Text GameHelper::MapToString(const CellGrid<FigureType>& grid) { return WriteMap(grid, figureCodes); }
Text GameHelper::MapToString(const CellGrid<ExtBlockType>& grid) { return WriteMap(grid, overlayCodes); }

Text GameHelper::FromVectorToString(const List<CellPosition>& cells) {
  Text text;
  for (CellPosition cell : cells) AppendTo(text, ',', fmt::format("{}:{}", cell.x, cell.y));
  return text;
}

List<CellPosition> GameHelper::FromStringToVector(std::string_view text) {
  List<CellPosition> cells;
  auto pieceCount = std::ranges::count(text, ',') + 1;
  for (int i = 0; i < pieceCount; ++i) cells.push_back(ReadPosition(takePart(text, ',')));
  return cells;
}
