// Pixels, and the pictures that they are painted for. Only a picture's size is needed to lay out a drawing.
#pragma once
#include <functional>
#include <list>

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
  // Where a square of the picture lies in the atlas.
  struct Tile {
    int page = -1;           // -1: nowhere, since it is clear
    int cell = 0, slot = 0;
    int x = 0, y = 0;        // pixels
    Vec2 from, to;           // shares of the page: upper left and lower right corner
  };
  static constexpr int tileSide = 128;

  int width, height;
  std::function<Painter()> painter;      // for any thread
  bool isLetter = false;     // nothing can stand in for it

  // The atlas keeps these.
  bool isHeld = false;       // so that it can be drawn
  std::vector<Tile> tiles;   // row by row
  unsigned lastUse = 0;      // a drawing
  std::list<std::shared_ptr<Picture>>::iterator amongHeld;

  Picture(int width, int height, std::function<Painter()> painter)
      : width(width), height(height), painter(std::move(painter)) {}

  // Painting such a one at one go would be felt in the frame.
  bool isLarge() const { return !isLetter && width * height > 2 * tileSide * tileSide; }
  int columns() const { return (width + tileSide - 1) / tileSide; }
  int rows() const { return (height + tileSide - 1) / tileSide; }
  Pixels paint() const {
    Pixels pixels(width, height);
    painter()(pixels, 0);
    return pixels;
  }
};
using PicturePtr = std::shared_ptr<Picture>;
