// The texts in which boards and chains travel. A map is 36 codes with commas between them, row by row; a chain is
// "0:0,1:0,1:1", the first selected cell first.
#pragma once
#include "engine/core/object.h"
#include "game/board/grid/cell_position.h"

class Figure;

// A chain as the board hands it over: the last selected figure first.
using FigureChain = List<Ref<Figure>>;

namespace GameHelper {
// An empty text changes nothing. What is no code, or is missing, reads as `none`.
void SetMap(std::string_view text, CellGrid<FigureType>& grid);
void SetExtMap(std::string_view text, CellGrid<ExtBlockType>& grid);
Text MapToString(const CellGrid<FigureType>& grid);
Text MapToString(const CellGrid<ExtBlockType>& grid);

Text FromChainToString(const FigureChain& figures);
Text FromVectorToString(const List<CellPosition>& cells);
// Every piece gives a position, also the empty text: what can't be read is 0.
List<CellPosition> FromStringToVector(std::string_view text);
List<FigureType> ToFigureTypeArray(const FigureChain& figures);            // the first selected first
int CountHits(const FigureChain& figures);                                 // a Wild counts 3, 5 or 9

const List<Text>& ShortsArray();                                           // "", "K", "M" …
Text ShortNumberFormat(float value);                                       // 1234 is "1.23K"
}  // namespace GameHelper
