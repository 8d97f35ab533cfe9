// Paints the simple SVG files of which sprites are made (art/look.md):
//
//   Pixels pixels(200, 100);
//   SvgDrawing(readFile("coins.svg"), pixels.width, pixels.height).paint(pixels);
//
// An icon that is shown much larger than its file needs thinner outlines:
//
//   float outlines = outlineShare(svgSize(svg), /*scale=*/3);
//   SvgDrawing(svg, pixels.width, pixels.height, outlines).paint(pixels);
//
// The files consist of paths, rectangles, circles and ellipses in groups, filled and outlined with colours and
// gradients. Anything else is left out. Painting is so fast that the game keeps no painted sprites on disk.
#pragma once
#include "engine/draw/outline.h"

// Returns the size of the drawing: that of its viewBox, or else its width and height. If the text isn't an SVG file,
// returns {0, 0}.
Vec2 svgSize(std::string_view svg);

// Returns how wide the dark outlines of an enlarged drawing must be painted: 0.75 means 75 % of the width to which
// they would grow. Otherwise, the outlines of an enlarged icon or building would be too thick beside the other
// pictures. `size` is the size of the drawing in its file, and `scale` tells how many times larger it is shown.
float outlineShare(Vec2 size, float scale);

// An SVG file that is ready to be painted into a picture of a certain size. The drawing keeps its proportions, and is
// as large as fits.
struct SvgDrawing {
  // `outlineWidth` is the width of the dark outlines: 1 is their width in the file, and 0.5 half of it.
  SvgDrawing(std::string_view svg, int width, int height, float outlineWidth = 1);

  // Paints these rows of the picture. `top` is the number of the first one.
  void paint(Pixels& rows, int top = 0) const;

  std::vector<Area> areas;  // in the order in which they are painted
  std::optional<Text> problem;  // names the first thing that was left out: "the colour red"
};
