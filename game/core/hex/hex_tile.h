// One hexagon of a field, with the costs that a search for ways keeps on it.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"
#include "game/core/hex/cube_index.h"

// Which way a corner points: up, or to the side.
ENUM(HexOrientation, Pointy, Flat);

struct HexOutline {
  Color material, startColour{0, 0, 0, 1}, endColour{0, 0, 0, 1};
  float startWidth = 0.1f, endWidth = 0.1f;
};

// A hexagon's face.
struct HexMesh {
  static constexpr uint16_t triangles[] = {0, 2, 1, 0, 5, 2, 2, 5, 3, 3, 5, 4};
  static constexpr Vec2 uv[] = {{0.5f, 1}, {1, 0.75f}, {1, 0.25f}, {0.5f, 0}, {0, 0.25f}, {0, 0.75f}};
  Vec2 vertices[6];
};

// Makes a tile something that a finger or `input.at` can hit, in its own shape.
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

  CubeIndex index;
  int32_t MoveCost = 0, GCost = 0, HCost = 0;
  Ref<HexTile> Parent;
  int32_t FCost() const { return GCost + HCost; }

  static Vec2 Corner(Vec2 origin, float radius, int corner, HexOrientation orientation);
  static Ptr<HexMesh> GetHexMesh(float radius, HexOrientation orientation);

  // How it looks. Its outline goes from the first corner around to the first one again.
  void SetShape(Ptr<HexMesh> mesh, const Color& material);
  void ShowOutline(const Color& material);
  void LineColour(const Color& colour) { LineColour(colour, colour); }
  void LineColour(const Color& start, const Color& end);
  void LineWidth(float width) { LineWidth(width, width); }
  void LineWidth(float start, float end);

  void draw(DrawList& list) override;

 private:
  Ptr<HexMesh> _mesh;
  Color _material;
  std::optional<HexOutline> _outline;
};

// A tile that stands nowhere yet, at the sum of both places.
Keep<HexTile> operator+(const HexTile& one, const HexTile& two);
