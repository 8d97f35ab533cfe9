// One layer of the map's six-sided cells: its water, its land, its clouds, or numbers that nobody sees. The layers
// stand in one text file, which tells at its top how it is written.
#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"
#include "game/config/saves/save_map_setting_data.h"

// A tile is its letter in the file; an empty cell has none.
using MapTile = char;
inline constexpr MapTile noTile = '.';

struct TileLook {
  RECORD(TileLook);
  FIELD(tiles, Text);                      // the letters that look like this
  FIELD(sprites, List<Sprite>);            // every cell keeps to one of them
  FIELD(offset, Vec2);                     // from the middle of the cell to that of the picture
};

// Cell 0 0 lies on the object's pivot. Rows count downwards, and the odd ones stand half a cell to the right.
class TileLayer : public Component {
 public:
  COMPONENT(TileLayer, Component);
  static constexpr Vec2 cellStep{128, 88};

  static List<MapCell> Neighbours(const MapCell& cell);

  MapTile GetTile(const MapCell& cell) const;
  bool HasTile(const MapCell& cell) const { return GetTile(cell) != noTile; }
  void SetTile(const MapCell& cell, MapTile tile);         // nothing beyond the layer's edge
  List<MapCell> Cells() const;                             // those with a tile, row by row

  Vec2 CellToWorld(const MapCell& cell) const;
  MapCell WorldToCell(Vec2 world) const;

  // Takes the rows that follow "[layer]" in the text.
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
  bool IsInside(const MapCell& cell) const;
  bool IsEdge(const MapCell& cell) const;
  const TileLook* LookOf(MapTile tile) const;

  FIELD(_file, Text) = "Maps/bay";
  FIELD(_layer, Text);
  FIELD(_looks, List<TileLook>);
  FIELD(_onlyEdges, bool) = false;         // draws only tiles beside an empty cell: the surf along a coast

  List<Text> _rows;
  List<List<TilePicture>> _pictures;       // by rows; none after a change, until the next drawing
};
