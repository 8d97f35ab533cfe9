// Converts maps of the board and chains to and from the texts that the server uses.
//
//   "1,1,3,X5,S3,…"      a map: one code for each of the 36 cells, row by row
//   "0:0,1:0,1:1"        a chain: column and row of each cell, the first selected cell first
#pragma once
#include "engine/core/object.h"
#include "game/board/grid/cell_position.h"

class Figure;

// The figures of a chain. The board's callbacks get them in reverse order: the figure that the player has
// selected last comes first.
using FigureChain = List<Ref<Figure>>;

namespace GameHelper {
// ---- Maps. Those without "Ext" contain the type of each cell, and the others its extra type, such as ice.

// Read a map into the grid. Unknown and missing codes become `none`, but an empty text changes nothing.
void SetMap(std::string_view text, CellGrid<FigureType>& grid);
void SetExtMap(std::string_view text, CellGrid<ExtBlockType>& grid);
Text MapToString(const CellGrid<FigureType>& grid);
Text MapToString(const CellGrid<ExtBlockType>& grid);

// ---- Chains

// The board passes a chain in reverse order: the last figure first. FromChainToString and ToFigureTypeArray
// return it in the order in which the player has selected the figures.
Text FromChainToString(const FigureChain& figures);              // the cells: "0:0,1:0"
List<FigureType> ToFigureTypeArray(const FigureChain& figures);  // the types of the figures

Text FromVectorToString(const List<CellPosition>& cells);
// Reads a chain such as "0:0,1:0". Anything that isn't a number becomes 0, so an empty text returns the single
// cell 0:0.
List<CellPosition> FromStringToVector(std::string_view text);
// Counts the hits of a chain. A bonus figure counts for 3, 5 or 9.
int CountHits(const FigureChain& figures);
}  // namespace GameHelper
