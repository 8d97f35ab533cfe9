// Paints the simple SVG files of which sprites are made (art/look.md):
//
//   Pixels pixels(200, 100);
//   SvgDrawing(readFile("coins.svg"), pixels.width, pixels.height).paint(pixels);
//
// They consist of paths, rectangles, circles and ellipses in groups, filled and outlined with colours and gradients.
// Anything else is left out. Painting is so fast that the game keeps no painted sprites on disk.
#pragma once
#include "engine/draw/outline.h"

// Returns the size of the drawing: that of its viewBox, or else its width and height. 0 0 if it isn't an SVG file.
Vec2 svgSize(std::string_view svg);

// Returns how wide the dark outlines of a drawing are painted, as a share of their width in the file. An icon that is
// shown large gets finer outlines, so that they match those of the scenery around it. `size` is the drawing's own size,
// and `scale` how many times larger it is shown.
float outlineShare(Vec2 size, float scale);

// A drawing for a picture of a certain size. It is scaled to fit in there, without changing its shape.
struct SvgDrawing {
  // `outlineShare` makes the dark outlines thinner than they are in the file.
  SvgDrawing(std::string_view svg, int width, int height, float outlineShare = 1);

  // Paints these rows of the picture. `top` is the number of the first one.
  void paint(Pixels& rows, int top = 0) const;

  std::vector<Area> areas;  // in the order in which they are painted
  std::optional<Text> problem;  // names the first thing that was left out: "the colour red"
};
