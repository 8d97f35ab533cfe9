// Pictures that the graphics device can draw, and the pixels that they consist of. To draw one, a component
// passes it to DrawList::picture(). It is then painted and kept in the atlas (atlas.h).
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/vector.h"

// Each pixel has one byte for red, green, blue and alpha, in this order. The colours are multiplied by the alpha.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint32_t> colors;  // row by row, from the top

  Pixels() = default;
  Pixels(int width, int height) { clear(width, height); }

  // Sets the size and makes all pixels transparent.
  void clear(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
    colors.assign(static_cast<size_t>(width) * static_cast<size_t>(height), 0);
  }
  uint32_t* row(int y) { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
  const uint32_t* row(int y) const { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
};

// A picture has a size and a function that paints it. It is painted when it is first shown. If it isn't shown for
// a long time, the atlas drops its pixels, and it is painted again when it is needed.
struct Picture {
  // Paints some rows of the picture, from the row `top` on. `rows` is transparent and as wide as the picture.
  using Painter = std::function<void(Pixels& rows, int top)>;

  int width, height;
  // Reads the file and returns a Painter, which then paints the rows. So a large picture can be painted a few
  // rows at a time, but its file is read only once. May be called on any thread.
  std::function<Painter()> createPainter;
  bool isLetter = false;

  Picture(int width, int height, std::function<Painter()> createPainter)
      : width(width), height(height), createPainter(std::move(createPainter)) {}

  // Painting a large picture takes longer than one frame. Until it is painted, a coarser picture is shown instead
  // (Sprite::standIn). Letters have no coarser picture, so they never count as large.
  bool isLarge() const { return !isLetter && width * height > 2 * tileSide * tileSide; }

  Pixels paint() const {
    Pixels pixels(width, height);
    Painter paintRows = createPainter();
    paintRows(pixels, /*top=*/0);
    return pixels;
  }

  // ---- For the atlas, which keeps a picture in square tiles

  static constexpr int tileSide = 128;
  // Where a tile of the picture lies in the atlas.
  struct Tile {
    int page = -1;     // -1 if the tile is transparent
    int cell = 0;      // the number of the cell that holds the tile; each page is divided into cells
    int slot = 0;      // the tile's place in this cell, which can hold several small tiles
    int x = 0, y = 0;  // pixels from the upper left corner of the page
    Vec2 from, to;     // its upper left and lower right corner; {1, 1} is the lower right corner of the page

    // Returns whether all pixels of the tile are transparent. Such a tile has no place in the atlas.
    bool isTransparent() const { return page < 0; }
  };
  int columns() const { return (width + tileSide - 1) / tileSide; }  // of tiles
  int rows() const { return (height + tileSide - 1) / tileSide; }

  // Only the atlas changes these.
  bool isInAtlas = false;   // all of its tiles have a place in the atlas, so the picture can be drawn
  std::vector<Tile> tiles;  // row by row
  unsigned lastUse = 0;     // the number of the last frame that needed it
};
using PicturePtr = std::shared_ptr<Picture>;
