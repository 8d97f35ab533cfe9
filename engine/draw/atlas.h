// Pictures for the graphics device, packed into a few textures ("pages") that serve again and again: fresh memory costs more than
// painting. Small pictures stand on shelves and are painted in the frame that first shows them. Large ones are cut into equal
// tiles and painted a row of tiles at a time, while frames have time to spare. None of this needs a display.
#pragma once
#include <deque>

#include "engine/draw/picture.h"

class Atlas {
 public:
  enum Kind { sprites, texts, tiles };

  struct Page {
    int side = 0;                            // 0: there is no such page now
    Kind kind = sprites;
    std::vector<PicturePtr> pictures;        // on its shelves
    size_t painted = 0;                      // so many of them
    unsigned lastUse = 0;                    // a drawing
    struct Shelf {
      int top, height, filled;
    };
    std::vector<Shelf> shelves;
    int filled = 0;
    Vec2 white;                              // a white spot for plain colours
  };
  // Takes pixels for a page, with the place of their upper left corner.
  using Upload = std::function<void(int page, int x, int y, const Pixels& pixels)>;

  static Atlas& current();

  void startDrawing();
  // The drawing that is being built needs the picture. False for a large one that has yet to be painted.
  bool use(const PicturePtr& picture);
  // A later drawing may need it. It is painted when nothing else waits, and only where there is room within the budget.
  void expect(const PicturePtr& picture);
  // A page with a white spot, to draw plain colours from.
  int anyPage();

  // The small pictures that have got a place: no drawing can be shown without them.
  void paintPlaced(const Upload& upload);
  // A row of tiles or an expected small picture, a millisecond's work at most; false when nothing is left.
  bool paintPiece(const Upload& upload);
  bool isMissing() const;                    // something that the last drawing needed
  bool isExpecting() const { return !expected_.empty(); }
  unsigned piecesPainted() const { return piecesPainted_; }

  Page& page(int index) { return pages_[static_cast<size_t>(index)]; }
  int pageCount() const { return static_cast<int>(pages_.size()); }
  int pageCount(Kind kind) const;
  // More pages than these are opened only for a drawing that needs them all.
  static int budget(Kind kind);
  // Opens all pages of the budget now, so that no frame has to.
  void reserve();
  // Gives up all pages.
  void clear();

  // The scale that pictures are painted for: the screen's, but while the window is being dragged the one from before.
  float screenScale() const;
  void holdScale(float scale) { heldScale_ = scale; }      // 0 lets go

 private:
  struct Work {
    PicturePtr picture;
    Picture::Painter painter;
  };

  int openPage(Kind kind);
  bool shelve(const PicturePtr& picture, bool mayGrow);
  bool placeOn(int page, const PicturePtr& picture);
  void empty(int page);
  Page* idlePage(Kind kind);
  void dropSparsePage(Kind kind);

  bool paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload);
  std::optional<Picture::Spot> freeTile(bool mayGrow);
  void dropTiles(Picture& picture);

  std::vector<Page> pages_;
  std::vector<Picture::Spot> freeTiles_;
  std::vector<PicturePtr> tiled_;            // the large pictures that are held
  std::vector<PicturePtr> missing_;
  std::deque<PicturePtr> expected_;
  Work work_;                                // the large one that is half painted
  Pixels rows_, piece_;
  unsigned drawing_ = 1, nextSparseDrop_ = 0, piecesPainted_ = 0;
  float heldScale_ = 0;
};
