// Pixels, and the pictures that they are painted for. Only a picture's size is needed to lay out a drawing.
#pragma once
#include <functional>

#include "engine/core/vector.h"

// Colours multiplied by their opacity, one byte each: red, green, blue, alpha.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint32_t> colors;

  Pixels() = default;
  Pixels(int width, int height) { clear(width, height); }
  void clear(int newWidth, int newHeight) {
    width = newWidth, height = newHeight;
    colors.assign(static_cast<size_t>(width) * static_cast<size_t>(height), 0);
  }
  uint32_t* row(int y) { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
  const uint32_t* row(int y) const { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
};

struct Picture {
  // Paints the picture's rows from `top` on into clear pixels of its width.
  using Painter = std::function<void(Pixels& rows, int top)>;
  // Where something lies in the atlas.
  struct Spot {
    int page = -1;           // -1: nowhere
    int x = 0, y = 0;        // pixels
    Vec2 from, to;           // shares of the page: upper left and lower right corner
  };
  static constexpr int tileSide = 128;

  int width, height;
  std::function<Painter()> painter;
  bool isLetter = false;     // letters have pages and a budget of their own

  bool isHeld = false;       // by the atlas, so that it can be drawn
  Spot spot;                 // of a small picture
  std::vector<Spot> tiles;   // of a large one, row by row; clear ones lie nowhere
  unsigned lastUse = 0;      // a drawing

  Picture(int width, int height, std::function<Painter()> painter) : width(width), height(height), painter(std::move(painter)) {}

  // Painting such a one at one go would be felt in the frame.
  bool isLarge() const { return !isLetter && (width * height > 4 * tileSide * tileSide || std::max(width, height) > 4 * tileSide); }
  int columns() const { return (width + tileSide - 1) / tileSide; }
  int rows() const { return (height + tileSide - 1) / tileSide; }
  Pixels paint() const {
    Pixels pixels(width, height);
    painter()(pixels, 0);
    return pixels;
  }
};
using PicturePtr = std::shared_ptr<Picture>;
