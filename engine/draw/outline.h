// Shapes of straight lines, and how they become pixels. Everything here is in pixels, y downwards.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/atlas.h"

struct Polyline {
  std::vector<Vec2> points;
  bool isClosed = false;
};
using Outline = std::vector<Polyline>;

struct Stroke {
  float width = 1;
  bool hasRoundCorners = false, hasRoundEnds = false;
  float dash = 0, gap = 0;                   // without a gap the line is unbroken
};

// The area that a pen covers when it follows these lines.
Outline stroked(const Outline& lines, const Stroke& stroke);

// One colour, or colours that change along a line or around a point.
struct Paint {
  struct Stop {
    float place;                             // 0 to 1, in rising order
    Color color;
  };
  std::vector<Stop> stops;
  Matrix toPlace;                            // from a pixel: its place is x, or the distance from 0 0
  bool isRadial = false;
};

// Paints over all that the lines wind around, with soft edges. Open lines count as closed.
void fill(Pixels& pixels, const Outline& shape, const Paint& paint);
