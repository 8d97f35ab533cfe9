// Pictures for the graphics device, packed into large textures ("pages"). Only their sizes are needed to lay out a
// drawing; the pixels are painted when the renderer uploads them, so all of this works without any display.
#pragma once
#include <functional>

#include "engine/core/vector.h"

// Colours multiplied by their opacity, one byte each: red, green, blue, alpha.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint32_t> colors;

  Pixels() = default;
  Pixels(int width, int height);             // clear
  // Its memory serves the next large picture: getting fresh memory takes longer than painting.
  void recycle() &&;
  static void dropRecycled();
  uint32_t* row(int y) { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
  const uint32_t* row(int y) const { return colors.data() + static_cast<ptrdiff_t>(y) * width; }
};

struct Picture {
  int width, height;
  std::function<Pixels()> paint;
  bool isLetter = false;     // letters have pages and a budget of their own

  int page = -1;             // where it lies, in pixels; -1: nowhere yet
  int x = 0, y = 0;
  unsigned lastUse = 0;      // a drawing
  Vec2 from, to;             // the same as shares of the page, upper left and lower right corner

  Picture(int width, int height, std::function<Pixels()> paint) : width(width), height(height), paint(std::move(paint)) {}
};
using PicturePtr = std::shared_ptr<Picture>;

class Atlas {
 public:
  enum Kind { sprites, texts };

  struct Page {
    int width = 0, height = 0;
    Kind kind = sprites;
    bool single = false;                     // for one large picture, in its upper left corner
    uint32_t version = 0;                    // another one: all that was uploaded is void
    size_t uploaded = 0;                     // so many of the pictures have been painted
    std::vector<PicturePtr> pictures;
    unsigned lastUse = 0;                    // a drawing
    double usedAt = 0;                       // real time
    struct Shelf {
      int top, height, filled;
    };
    std::vector<Shelf> shelves;
    int filled = 0;
    Vec2 white;                              // a white spot for plain colours

    size_t pixels() const { return static_cast<size_t>(width) * static_cast<size_t>(height); }
    // Around each picture, repeats its edge: so filtering finds the same colours beyond it.
    int border() const { return single ? 0 : 1; }
  };

  static Atlas& current();

  // Gives the picture a place when it has none and notes that the drawing being built needs it.
  void use(const PicturePtr& picture);
  // A page with a white spot, to draw plain colours from.
  int anyPage();
  Page& page(int index) { return pages_[static_cast<size_t>(index)]; }
  size_t pageCount() const { return pages_.size(); }

  // A new drawing begins; pages that haven't been used for long are given up.
  void startDrawing();
  size_t pixels(Kind kind) const;            // of all pages
  // More than this is held only while two drawings in a row need it.
  static size_t budget(Kind kind);

  // The scale that pictures are painted for: the screen's, but while the window is being dragged the one from before.
  float screenScale() const;
  void holdScale(float scale) { heldScale_ = scale; }      // 0 lets go

  // The device has lost its textures, or the scale has changed.
  void forgetUploads();
  void clear();

 private:
  int openPage(int width, int height, Kind kind, bool single);
  Page* idlePageFor(int width, int height, Kind kind, bool single);
  static bool place(Page& page, Picture& picture);
  void empty(Page& page);
  void touch(Page& page) const;
  void shrink(Kind kind, size_t most, double restedSeconds);
  void dropSparsePage(Kind kind);

  std::vector<Page> pages_;
  unsigned drawing_ = 1, nextSparseDrop_ = 0;
  float heldScale_ = 0;
};
