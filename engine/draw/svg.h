// Paints the plain kind of SVG that sprites are made of (art/look.md): paths, rectangles, circles and ellipses in
// groups, filled and outlined with colours and gradients.
#pragma once
#include "engine/draw/outline.h"

// Its view box, or else its width and height; 0 0 for anything that is no SVG.
Vec2 svgSize(std::string_view svg);

// As large as it fits into so many pixels without changing its shape.
struct SvgDrawing {
  SvgDrawing(std::string_view svg, int width, int height);

  // The rows from `top` on.
  void paint(Pixels& rows, int top = 0) const;

  std::vector<Area> areas;
  std::optional<Text> problem;  // what can't be painted is left out; this is the first such thing, in words
};
