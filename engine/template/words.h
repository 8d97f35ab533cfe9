// The types of attributes that place an object: anchor="top left", margin="10 20". Templates may write them with
// words in place of numbers.
#pragma once
#include "engine/scene/scene_object.h"

// Distances from the four edges inwards, as in CSS. "20": from all edges. "10 20": from top and bottom, then from
// left and right. "1 2 3 4": from the top, the right, the bottom and the left.
struct Edges {
  float top = 0, right = 0, bottom = 0, left = 0;

  Vec2 total() const { return {left + right, top + bottom}; }
  // Returns what is left of a box.
  Box inside(const Box& box) const {
    return {{box.min.x + left, box.min.y + bottom}, {box.max.x - right, box.max.y - top}};
  }
  bool operator==(const Edges&) const = default;
};
bool parseValue(std::string_view text, Edges& value);
Text printValue(const Edges& value);

// Sets the distances from the parent's edges, in the directions in which the object stretches with its parent.
Placement withMargin(Placement placement, const Edges& margin);

// A point in a larger rectangle: "top left", "bottom", "center", or two numbers such as "0.3 1".
struct Align {
  Vec2 share{0.5f, 0.5f};  // {0, 0} is the lower left corner, {1, 1} the upper right one

  bool operator==(const Align&) const = default;
};
bool parseValue(std::string_view text, Align& value);
Text printValue(const Align& value);

// The two points of the parent that the corners of an object hold on to; see Placement. All texts of an Align make
// both points the same, so that the object keeps its size. "stretch" lets it follow the size of its parent: "top
// stretch" in the width, "left stretch" in the height, "stretch" in both. Four numbers give the two points.
struct Anchors {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  Vec2 middle() const { return (min + max) / 2; }
};
bool parseValue(std::string_view text, Anchors& value);
Text printValue(const Anchors& value);
