// Places and edges as templates write them: short words in place of numbers.
#pragma once
#include "engine/scene/scene_object.h"

// Distances from the four edges inwards: "20" all, "10 20" top and bottom, left and right, "1 2 3 4" clockwise from the
// top.
struct Edges {
  float top = 0, right = 0, bottom = 0, left = 0;

  Vec2 total() const { return {left + right, top + bottom}; }
  Box inside(const Box& box) const {
    return {{box.min.x + left, box.min.y + bottom}, {box.max.x - right, box.max.y - top}};
  }
  bool operator==(const Edges&) const = default;
};
bool parseValue(std::string_view text, Edges& value);
Text printValue(const Edges& value);

// So far from its parent's edges, in the directions in which it stretches with it.
Placement withMargin(Placement placement, const Edges& margin);

// Where something stands in a larger space: "top left", "bottom", "center", or the shares "0.3 1".
struct Align {
  Vec2 share{0.5f, 0.5f};  // 0 0 is the lower left corner

  bool operator==(const Align&) const = default;
};
bool parseValue(std::string_view text, Align& value);
Text printValue(const Align& value);

// Two corners of the parent that a rectangle holds on to. Besides what Align knows: "stretch" follows the parent in the
// direction that no other word names ("top stretch": its whole width), alone in both; four numbers are both corners.
struct Anchors {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  Vec2 middle() const { return (min + max) / 2; }
};
bool parseValue(std::string_view text, Anchors& value);
Text printValue(const Anchors& value);
