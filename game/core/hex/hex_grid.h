// HexGrid is a grid of hexagonal tiles. It creates the tiles when the component is created, in the shape and
// size that the template sets:
//
//   <HexGrid mapShape="Hexagon" mapWidth="3" hexRadius="0.5"/>
//
//   for (const auto& tile : HexGrid::inst->Neighbours(CubeIndex(0, 0))) tile->LineColour(red);
#pragma once
#include "game/core/hex/hex_tile.h"

ENUM(MapShape, Rectangle, Hexagon, Parrallelogram, Triangle);

class HexGrid : public Component {
 public:
  COMPONENT(HexGrid, Component);

  static inline Ref<HexGrid> inst;       // the grid that was created first

  // Returns null if there is no tile at this position.
  Ref<HexTile> TileAt(const CubeIndex& index) const;
  // Return an empty list if there is no tile at this position.
  List<Ref<HexTile>> Neighbours(const CubeIndex& index) const;
  List<Ref<HexTile>> Neighbours(const Ref<HexTile>& tile) const;
  // Return the tiles that are at most `range` steps away, and the centre itself.
  List<Ref<HexTile>> TilesInRange(const CubeIndex& centre, int32_t range) const;
  List<Ref<HexTile>> TilesInRange(const Ref<HexTile>& centre, int32_t range) const;
  const Map<Text, Ref<HexTile>>& Tiles() const { return grid; }  // by the text of their position: "[1,-1,0]"

  // Returns twice the number of steps from one tile to the other, in spite of its name: 2 for two neighbours.
  static int32_t Distance(const CubeIndex& a, const CubeIndex& b);
  static int32_t Distance(const HexTile& a, const HexTile& b) { return Distance(a.index, b.index); }

  void GenerateGrid();                   // replaces all tiles by new ones
  void ClearGrid();
  // Computes the shape of the tiles that are created from now on. GenerateGrid() calls this, too.
  void GetMesh() { hexMesh = HexTile::GetHexMesh(hexRadius, hexOrientation); }

  void created() override;

 private:
  // Create the tiles. GenerateGrid() calls the function for `mapShape`.
  void GenHexShape();
  void GenRectShape();
  void GenRows();
  void GenColumns();
  void GenParrallShape();
  void GenTriShape();
  void AddTile(int32_t q, int32_t r);    // q and r are the usual names for the x and y of a CubeIndex
  Ref<HexTile> CreateHexGO(Vec2 position, const Text& name);     // "GO" stands for "game object"

  FIELD(mapShape, MapShape) = MapShape::Rectangle;
  // For a rectangle, these are the numbers of its columns and rows. For a hexagon, the larger one is the number of
  // steps from the middle tile to the edge, and the other isn't used.
  FIELD(mapWidth, int32_t) = 0;
  FIELD(mapHeight, int32_t) = 0;
  FIELD(hexOrientation, HexOrientation) = HexOrientation::Flat;
  FIELD(hexRadius, float) = 1;
  FIELD(hexMaterial, Color);
  FIELD(addColliders, bool) = true;      // the tiles can be touched
  FIELD(drawOutlines, bool) = true;
  FIELD(lineMaterial, Color);

  Ptr<HexMesh> hexMesh;                  // all tiles share it
  Map<Text, Ref<HexTile>> grid;
};
