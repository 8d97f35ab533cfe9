// HexTile is one hexagon of a HexGrid. The grid creates its tiles and sets their shape. You can change the line
// around a tile:
//
//   tile->ShowOutline(white);         // shows a black line
//   tile->LineColour(red);            // makes it red
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "game/core/hex/cube_index.h"

// A pointy hexagon has a corner at its top, a flat one an edge.
ENUM(HexOrientation, Pointy, Flat);

// The line around a tile. Its colour and width change gradually from the first corner to the last.
struct HexOutline {
  Color material;                        // multiplied with the two colours below
  Color startColour{0, 0, 0, 1}, endColour{0, 0, 0, 1};
  float startWidth = 0.1f, endWidth = 0.1f;
};

// The corners of a hexagon, and how to draw its area as four triangles.
struct HexMesh {
  static constexpr uint16_t triangles[] = {0, 2, 1, 0, 5, 2, 2, 5, 3, 3, 5, 4};
  static constexpr Vec2 uv[] = {{0.5f, 1}, {1, 0.75f}, {1, 0.25f}, {0.5f, 0}, {0, 0.25f}, {0, 0.75f}};
  Vec2 vertices[6];
};

// Makes a tile react to touches inside its hexagon.
class HexCollider : public Component, public PointerTarget {
 public:
  COMPONENT(HexCollider, Component);

  Ptr<HexMesh> mesh;

  Box reach(const SceneObject& object) const override;
  bool covers(const SceneObject& object, Vec2 place) const override;
};

class HexTile : public Component {
 public:
  COMPONENT(HexTile, Component);

  CubeIndex index;                       // its position in the grid

  // Sets the area that the tile covers, and its colour.
  void SetShape(Ptr<HexMesh> mesh, const Color& colour);

  // ShowOutline() shows a black line around the tile. The functions below it change this line, so call
  // ShowOutline() first. The colours from LineColour() are multiplied with `material`, so they only stay the same
  // if it is white.
  void ShowOutline(const Color& material);
  void LineColour(const Color& colour) { LineColour(colour, colour); }
  void LineColour(const Color& start, const Color& end);
  void LineWidth(float width) { LineWidth(width, width); }
  void LineWidth(float start, float end);

  // Returns the position of a corner (0 to 5) of a hexagon around `origin`.
  static Vec2 Corner(Vec2 origin, float radius, int corner, HexOrientation orientation);
  static Ptr<HexMesh> GetHexMesh(float radius, HexOrientation orientation);

  // Code that searches for the shortest path can store its results here. The names are those of the A* algorithm.
  int32_t MoveCost = 0;                  // of stepping on this tile
  int32_t GCost = 0;                     // of the way from the start to this tile
  int32_t HCost = 0;                     // estimated for the rest of the way
  int32_t FCost() const { return GCost + HCost; }
  Ref<HexTile> Parent;                   // the tile before this one on the way

  void draw(DrawList& list) override;

 private:
  void DrawArea(DrawList& list) const;
  void DrawOutline(DrawList& list) const;

  Ptr<HexMesh> _mesh;
  Color _material;
  std::optional<HexOutline> _outline;
};

// Adds the positions of two tiles. The result is a new tile that only has an index: it belongs to no grid
// and isn't drawn.
Keep<HexTile> operator+(const HexTile& one, const HexTile& two);
