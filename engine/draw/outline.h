// Shapes of straight lines, and how they become pixels. Everything here is in pixels, y downwards.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/picture.h"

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

// All that lines wind around, ready to be painted with soft edges: at one go, or some rows at a time. Open lines count
// as closed.
class Area {
 public:
  Area(const Outline& shape, const Paint& paint, int pictureHeight);

  // Over the picture's rows from `top` on.
  void paint(Pixels& rows, int top) const;

 private:
  class Brush;
  struct Edge {
    int first, end;                          // the thin lines that it crosses, several in each row
    float x, step;                           // where it crosses the first one, and how that changes
    int winding;
  };

  std::vector<Edge> edges_;                  // from the top down
  int end_ = 0;                              // of all of them
  std::vector<uint32_t> shades_;             // one colour, or a gradient from its start to its end
  Matrix toPlace_;
  bool isRadial_;
};
