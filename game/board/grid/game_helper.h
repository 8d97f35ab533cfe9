// Converts boards and chains to and from the texts that the server uses.
//
//   "1,1,3,X5,S3,…"      a map: one code for each of the 36 cells, row by row
//   "0:0,1:0,1:1"        a chain: column and row of each cell, the first selected cell first
#pragma once
#include "engine/core/object.h"
#include "game/board/grid/cell_position.h"

class Figure;

// The figures of a chain. When the board passes a chain to a callback, the figure that was
// selected last is the first one.
using FigureChain = List<Ref<Figure>>;

namespace GameHelper {
// Fills the grid. Unknown and missing codes become `none`, but an empty text changes nothing.
void SetMap(std::string_view text, CellGrid<FigureType>& grid);
void SetExtMap(std::string_view text, CellGrid<ExtBlockType>& grid);
Text MapToString(const CellGrid<FigureType>& grid);
Text MapToString(const CellGrid<ExtBlockType>& grid);

// Returns the cells of a chain as a text, such as "0:0,1:0". The board passes chains in reverse order, but the
// text begins with the cell that the player has selected first.
Text FromChainToString(const FigureChain& figures);
// Returns the types of a chain's figures. Also reverses the chain, so that the first selected figure comes first.
List<FigureType> ToFigureTypeArray(const FigureChain& figures);

Text FromVectorToString(const List<CellPosition>& cells);
// Reads a chain such as "0:0,1:0". Anything that isn't a number becomes 0, so an empty text
// returns the single cell 0:0.
List<CellPosition> FromStringToVector(std::string_view text);
// Counts the hits of a chain. A bonus figure counts for 3, 5 or 9.
int CountHits(const FigureChain& figures);

// Returns the letters that ShortNumberFormat adds for thousands, millions and so on: "", "K", "M" …
const List<Text>& ShortsArray();
Text ShortNumberFormat(float value);  // 1234 becomes "1.23K"
}  // namespace GameHelper
