// A field of hexagons in one of four shapes, which is there as soon as its component is created.
#pragma once
#include "game/core/hex/hex_tile.h"

ENUM(MapShape, Rectangle, Hexagon, Parrallelogram, Triangle);

class HexGrid : public Component {
 public:
  COMPONENT(HexGrid, Component);

  static inline Ref<HexGrid> inst;               // the first one of all

  void GenerateGrid();
  void ClearGrid();
  void GetMesh() { hexMesh = HexTile::GetHexMesh(hexRadius, hexOrientation); }  // for the tiles made from now on
  // By the text of the place.
  const Map<Text, Ref<HexTile>>& Tiles() const { return grid; }

  // Places are written {x, y, z} or {x, z}. None where there is no tile.
  Ref<HexTile> TileAt(const CubeIndex& index) const;
  List<Ref<HexTile>> Neighbours(const CubeIndex& index) const;
  List<Ref<HexTile>> Neighbours(const Ref<HexTile>& tile) const;
  // With the centre itself.
  List<Ref<HexTile>> TilesInRange(const CubeIndex& centre, int32_t range) const;
  List<Ref<HexTile>> TilesInRange(const Ref<HexTile>& centre, int32_t range) const;
  // Neighbours are 2 apart.
  static int32_t Distance(const CubeIndex& a, const CubeIndex& b);
  static int32_t Distance(const HexTile& a, const HexTile& b) { return Distance(a.index, b.index); }

  void created() override;

 private:
  void GenHexShape();
  void GenRectShape();
  void GenParrallShape();
  void GenTriShape();
  void AddTile(int32_t q, int32_t r);
  Ref<HexTile> CreateHexGO(Vec2 position, const Text& name);

  FIELD(mapShape, MapShape) = MapShape::Rectangle;
  FIELD(mapWidth, int32_t) = 0;
  FIELD(mapHeight, int32_t) = 0;
  FIELD(hexOrientation, HexOrientation) = HexOrientation::Flat;
  FIELD(hexRadius, float) = 1;
  FIELD(hexMaterial, Color);
  FIELD(addColliders, bool) = true;
  FIELD(drawOutlines, bool) = true;
  FIELD(lineMaterial, Color);
  Ptr<HexMesh> hexMesh;
  Map<Text, Ref<HexTile>> grid;
};
