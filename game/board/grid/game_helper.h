// Converts maps of the board and chains to and from the texts that the server uses.
//
//   "1,1,3,X5,S3,…"      a map: one code for each of the 36 cells, row by row
//   "0:0,1:0,1:1"        a chain: column and row of each cell, the first selected cell first
#pragma once
#include "engine/core/object.h"
#include "game/board/grid/cell_position.h"

class Figure;

// The figures of a chain. When a chain has been drawn, it is passed on in reverse order: the figure that was
// selected last comes first. Functions that need another order say so.
using FigureChain = List<Ref<Figure>>;

namespace GameHelper {
// ---- Maps. There is one map with the type of each cell, and one with its extra type, such as ice.

// Read the codes of a map into the grid. Unknown and missing codes become `none`, but an empty text changes
// nothing.
void SetMap(std::string_view text, CellGrid<FigureType>& grid);
void SetExtMap(std::string_view text, CellGrid<ExtBlockType>& grid);
Text MapToString(const CellGrid<FigureType>& grid);
Text MapToString(const CellGrid<ExtBlockType>& grid);

// ---- Chains

// Return the cells of a chain, or the types of its figures. `figures` begins with the figure that was selected
// last, but the result begins with the one that was selected first.
Text FromChainToString(const FigureChain& figures);              // "0:0,1:0"
List<FigureType> ToFigureTypeArray(const FigureChain& figures);

Text FromVectorToString(const List<CellPosition>& cells);  // writes the cells as "0:0,1:0", and keeps their order
// Reads a text such as "0:0,1:0". Whatever isn't a number becomes 0. So an empty text returns one cell, 0:0.
List<CellPosition> FromStringToVector(std::string_view text);
// Returns how many hits the fighter makes for this chain: one for each figure, but 3, 5 or 9 for a bonus figure.
int CountHits(const FigureChain& figures);
}  // namespace GameHelper
