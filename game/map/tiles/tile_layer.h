// One layer of the global map, which is a grid of hexagonal cells. In each layer, a cell contains one letter. In the
// visible layers (water, land, clouds), the letters stand for pictures. In the invisible ones, they stand for
// numbers. The file "Maps/bay" contains all layers.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/config/saves/save_map_setting_data.h"

// What a cell contains. In the file "Maps/bay", each cell of a layer is one letter.
using MapTile = char;
inline constexpr MapTile noTile = '.';     // the cell is empty

// How the tiles with certain letters are drawn. If there are several sprites, each cell gets one of them, which
// never changes.
struct TileLook {
  RECORD(TileLook);
  FIELD(tiles, Text);                      // the letters of these tiles
  FIELD(sprites, List<Sprite>);
  FIELD(offset, Vec2);                     // from the centre of the cell to the centre of the sprite
};

// A grid of cells, each with a letter. The layer draws the sprites that belong to the letters.
//
// The centre of cell (0, 0) is the origin of the object. y counts the rows downwards. Odd rows are moved to the
// right by half a cell.
class TileLayer : public Component {
 public:
  COMPONENT(TileLayer, Component);
  static constexpr Vec2 cellStep{128, 88};  // from one column and row to the next

  static List<MapCell> Neighbours(const MapCell& cell);

  MapTile GetTile(const MapCell& cell) const;
  bool HasTile(const MapCell& cell) const { return GetTile(cell) != noTile; }
  void SetTile(const MapCell& cell, MapTile tile);  // does nothing outside the layer
  List<MapCell> Cells() const;              // the cells that aren't empty, row by row

  Vec2 CellToWorld(const MapCell& cell) const;
  MapCell WorldToCell(Vec2 world) const;

  // Reads the rows that follow the line "[layer]" in `text`. Only call this for a layer that the program creates. A
  // layer in a template reads its rows itself.
  void Read(std::string_view text, const Text& layer);

  void created() override;
  void draw(DrawList& list) override;

 private:
  struct TilePicture {
    int column;
    Sprite sprite;
    Box box;
  };

  void LayOut();
  void DrawRow(DrawList& list, int y, int firstColumn, int lastColumn);
  bool IsInside(const MapCell& cell) const;
  bool IsEdge(const MapCell& cell) const;
  const TileLook* LookOf(MapTile tile) const;

  FIELD(_file, Text) = "Maps/bay";
  FIELD(_layer, Text);
  FIELD(_looks, List<TileLook>);
  FIELD(_onlyEdges, bool) = false;          // draw only tiles with an empty neighbour, for the surf at a coast

  List<Text> _rows;                         // a letter for each cell
  List<List<TilePicture>> _pictures;        // the sprites of each row; empty after a change, until the next draw
};
