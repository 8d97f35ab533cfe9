// One hexagon of a field, with the costs that a search for ways keeps on it.
#pragma once
#include "engine/core/color.h"
#include "engine/scene/component.h"
#include "game/core/hex/cube_index.h"

// Which way a corner points: up, or to the side.
ENUM(HexOrientation, Pointy, Flat);

struct HexOutline {
  Color material, startColour{0, 0, 0, 1}, endColour{0, 0, 0, 1};
  float startWidth = 0.1f, endWidth = 0.1f;
};

class HexTile : public Component {
 public:
  COMPONENT(HexTile, Component);

  CubeIndex index;
  int32_t MoveCost = 0, GCost = 0, HCost = 0;
  Ref<HexTile> Parent;
  int32_t FCost() const { return GCost + HCost; }

  static Vec2 Corner(Vec2 origin, float radius, int corner, HexOrientation orientation);

  // How it looks. Its outline goes from the first corner around to the first one again.
  void SetShape(float radius, HexOrientation orientation, const Color& material);
  void ShowOutline(const Color& material);
  void LineColour(const Color& colour) { LineColour(colour, colour); }
  void LineColour(const Color& start, const Color& end);
  void LineWidth(float width) { LineWidth(width, width); }
  void LineWidth(float start, float end);

  void draw(DrawList& list) override;

 private:
  float _radius = 1;
  HexOrientation _orientation = HexOrientation::Flat;
  Color _material;
  std::optional<HexOutline> _outline;
};

// A tile that stands nowhere yet, at the sum of both places.
Keep<HexTile> operator+(const HexTile& one, const HexTile& two);
