// Turns shapes made of straight lines into pixels with smooth edges. All lengths are in pixels, and
// y points down.
//
//   Outline triangle{{.points = {{0, 0}, {50, 0}, {25, 40}}, .isClosed = true}};
//   Paint red{.stops = {{0, Color{1, 0, 0}}}};
//   Area(triangle, red, pixels.height).paint(pixels, 0);                          fills the triangle
//   Area(stroked(triangle, {.width = 3}), red, pixels.height).paint(pixels, 0);   draws its edge
//
// SvgDrawing (svg.h) paints all sprites this way.
#pragma once
#include "engine/core/color.h"
#include "engine/draw/picture.h"

struct Polyline {
  std::vector<Vec2> points;
  bool isClosed = false;
};
using Outline = std::vector<Polyline>;

// The look of a line.
struct Stroke {
  float width = 1;
  bool hasRoundCorners = false, hasRoundEnds = false;
  float dash = 0, gap = 0;  // the lengths of dashes and gaps; without a gap the line is unbroken
};

// Turns lines into shapes that can be filled: the outline of the area that a pen covers when it draws the lines.
Outline stroked(const Outline& lines, const Stroke& stroke);

// One colour, or a gradient.
struct Paint {
  struct Stop {
    float place;  // 0 at the start of the gradient, 1 at its end
    Color color;
  };
  std::vector<Stop> stops;  // in the order of their place; a single one is a plain colour, none is nothing
  // Converts the position of a pixel into the gradient's own space. In this space, a linear gradient runs from x
  // = 0 to x = 1, and a radial one from {0, 0} to a distance of 1.
  Matrix toGradient;
  bool isRadial = false;
};

// A filled shape that is ready to be painted. A large picture can be painted in several steps, a few rows at a
// time:
//
//   area.paint(upperRows, /*top=*/0);
//   area.paint(lowerRows, /*top=*/upperRows.height);
class Area {
 public:
  // Open lines are filled as if they were closed. What lies above or below a picture of this height is left out.
  Area(const Outline& shape, const Paint& paint, int pictureHeight);

  // Paints the part of the shape that lies in these rows of the picture, over what they already show. `top` is
  // the number of the first row.
  void paint(Pixels& rows, int top) const;

 private:
  class Brush;
  class Crossings;

  // An edge that isn't level. To get smooth edges, each row of pixels is divided into several scan lines, which
  // are counted from the top of the picture: see linesPerRow.
  struct Edge {
    int firstLine, endLine;  // the lines that it crosses, without `endLine`
    float x, step;           // where it crosses the first line, and the distance to the right per line
    int winding;             // 1 if it points down, -1 if it points up
  };
  bool addEdges(const Polyline& line, int pictureHeight);
  void addEdge(Vec2 from, Vec2 to, int pictureHeight);

  std::vector<Edge> edges_;       // in the order of their first line
  int endLine_ = 0;               // the first line that is completely below the shape
  std::vector<uint32_t> shades_;  // the plain colour, or the gradient in equal steps
  Matrix toGradient_;
  bool isRadial_;
};
