// Paints the plain kind of SVG that sprites are made of (art/look.md): paths, rectangles, circles and ellipses in
// groups, filled and outlined with colours and gradients.
#pragma once
#include "engine/draw/outline.h"

// Its view box, or else its width and height; 0 0 for anything that is no SVG.
Vec2 svgSize(std::string_view svg);

// An icon that is shown large gets finer outlines, so that they match those of the scenery around it. `scale` is its
// size on the screen, as a multiple of its own. Returns 1 for all other pictures.
float outlineShare(Vec2 size, float scale);

// As large as it fits into so many pixels without changing its shape.
struct SvgDrawing {
  // `outlineShare` makes the dark outlines thinner than they are in the file.
  SvgDrawing(std::string_view svg, int width, int height, float outlineShare = 1);

  // The rows from `top` on.
  void paint(Pixels& rows, int top = 0) const;

  std::vector<Area> areas;
  std::optional<Text> problem;  // what can't be painted is left out; this is the first such thing, in words
};
