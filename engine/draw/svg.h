// Paints the plain kind of SVG that sprites are made of (art/look.md): paths, rectangles, circles and ellipses in groups, filled
// and outlined with colours and gradients.
#pragma once
#include "engine/draw/atlas.h"

// Its view box, or else its width and height; 0 0 for anything that is no SVG.
Vec2 svgSize(std::string_view svg);

// As large as it fits into the pixels without changing its shape. What can't be painted is left out, and the first such thing
// is returned in words.
std::optional<Text> paintSvg(std::string_view svg, Pixels& pixels);
