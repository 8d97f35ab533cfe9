#include "game/board/grid/game_helper.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>

#include "engine/core/text.h"
#include "game/core/append_to.h"

namespace {
// In the server's maps of the board, a code stands for each type. The codes have the order of the enums:
// figureCodes that of FigureType, and overlayCodes that of ExtBlockType.
constexpr std::string_view figureCodes[] = {"1",  "3",  "2",  "4",  "5",  "X3", "X5", "X9", "0",  "A",  "P",
                                            "K",  "R",  "H",  "E",  "C",  "TE", "S1", "S2", "S3", "S4", "S5",
                                            "S6", "F0", "F1", "P2", "VO", "RF", "D1", "D2", "D3"};
constexpr std::string_view overlayCodes[] = {"0",  "SP",  "SB",  "MINE", "FRZ", "RAD",  "GO",  "VI",
                                             "ZH", "MUT", "LAV", "ASH",  "LVB", "FIRE", "REP", "AMMO"};

// Reads the server's map of the board, which has one code for each cell, such as "F1,K,K". The position of a code
// in `codes` is the value of its type in the enum.
template <class Type>
void ReadMap(std::string_view text, std::span<const std::string_view> codes, CellGrid<Type>& grid) {
  if (text.empty()) return;  // the server sends no map if nothing has changed

  for (auto& value : grid) {
    std::string_view code = takePart(text, ',');  // removes the code from the text
    auto index = std::ranges::find(codes, code) - codes.begin();
    bool isKnown = index < std::ssize(codes);
    value = isKnown ? static_cast<Type>(index) : Type::none;  // the codes have the same order as the enum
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

// Returns the endings of shortened numbers: "" below 1000, "K" for thousands, "M" for millions and so on.
List<Text> CreateSuffixes() {
  List<Text> all{"",    "K",   "M",   "B",   "Tri", "Qua", "Qui", "Sxt", "Sep", "Oct", "Non",
                 "Dec", "Und", "Duo", "Tre", "QT",  "QD",  "SD",  "ST",  "OD",  "ND",  "Vig"};
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.emplace_back(2, letter);  // "AA", "BB" … "ZZ"
  for (char letter = 'a'; letter <= 'z'; ++letter) all.emplace_back(2, letter);  // "aa", "bb" … "zz"
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.push_back(Text("aa") + letter);  // "aaA" … "aaZ"
  for (char letter = 'A'; letter <= 'Z'; ++letter) all.push_back(Text("aA") + letter);  // "aAA" … "aAZ"
  return all;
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

const List<Text>& GameHelper::ShortsArray() {
  static const List<Text> suffixes = CreateSuffixes();
  return suffixes;
}

// Shows three digits and the letters for the size: 1234567 becomes "1.23M".
Text GameHelper::ShortNumberFormat(float value) {
  size_t digits = fmt::format("{:.0f}", std::trunc(std::abs(value))).size();  // before the decimal point
  size_t suffix = (digits - 1) / 3;  // 0 for none, 1 for "K", 2 for "M" and so on
  if (suffix == 0) return fmt::format("{}", value);

  double shown = value * std::pow(0.1, 3.0 * suffix);  // 1.234567 for 1234567
  bool roundsToThousand = std::abs(shown) >= 999.5;  // 999.7K would be shown as "1e+03K", so use "1M"
  if (roundsToThousand) {
    shown /= 1000;
    ++suffix;
  }
  return fmt::format("{:.3g}{}", shown, ShortsArray()[suffix]);
}
