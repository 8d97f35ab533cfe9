// The types of the attributes that place an object, such as anchor="top left" and margin="10 20". Some of them can be
// written with words instead of numbers.
#pragma once
#include "engine/scene/scene_object.h"

// Distances from the four edges inwards, as in CSS. "20": from all edges. "10 20": from top and bottom, then from
// left and right. "1 2 3 4": from the top, the right, the bottom and the left.
struct Edges {
  float top = 0, right = 0, bottom = 0, left = 0;

  Vec2 total() const { return {left + right, top + bottom}; }
  // Returns the part of a box that is inside these edges.
  Box inside(const Box& box) const {
    return {{box.min.x + left, box.min.y + bottom}, {box.max.x - right, box.max.y - top}};
  }
  bool operator==(const Edges&) const = default;
};
bool parseValue(std::string_view text, Edges& value);
Text printValue(const Edges& value);

// A point in a rectangle: "top left", "bottom", "center", or two numbers such as "0.3 1".
struct Align {
  Vec2 share{0.5f, 0.5f};  // {0, 0} is the lower left corner, {1, 1} the upper right one

  bool operator==(const Align&) const = default;
};
bool parseValue(std::string_view text, Align& value);
Text printValue(const Align& value);

// Where an object is anchored in its parent, and whether it changes its size with the parent (see Placement):
// - "top left", "0.3 1" or any other text of an Align: at this point. The object keeps its size.
// - "top stretch": at the top, as wide as the parent.
// - "left stretch": on the left, as high as the parent.
// - "stretch": as wide and as high as the parent.
// - "0 0 0.5 1": the two points `min` and `max`. Here the object stretches with the left half of the parent.
struct Anchors {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  Vec2 middle() const { return (min + max) / 2; }
};
bool parseValue(std::string_view text, Anchors& value);
Text printValue(const Anchors& value);
