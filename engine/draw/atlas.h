// Pictures for the graphics device, in a large texture ("page") that serves again and again: fresh memory costs more
// than painting. A page is a grid of equal cells. Pictures are cut into tiles that fit a cell, and small tiles share
// one with others of their size; so whatever has rested longest can make room for anything new. Small pictures are
// painted in the frame that first shows them, on several cores; large ones a row of tiles at a time while frames have
// time to spare. None of this needs a display.
#pragma once
#include <deque>

#include "engine/draw/picture.h"

class Atlas {
 public:
  // Each tile has a border of one pixel, so that filtering finds the right colours beyond its edge. Two half tiles fit
  // as well.
  static constexpr int cellSide = Picture::tileSide + 4, cellsAcross = 31, pageWidth = cellSide * cellsAcross;
  // Takes pixels for a page, with the place of their upper left corner.
  using Upload = std::function<void(int page, int x, int y, const Pixels& pixels)>;

  static Atlas& current();

  void startDrawing();
  // The drawing that is being built needs the picture. False for a large one that has yet to be painted.
  bool use(const PicturePtr& picture);
  // A later drawing may need it. It is painted when nothing else waits, and only where there is room within the budget.
  void expect(const PicturePtr& picture);
  // All that the drawing has needed so far is hidden after all, so that even its small pictures can wait.
  void cover();
  // To draw plain colours from.
  const Picture& white();

  // The small pictures that have got a place: no drawing can be shown without them.
  void paintPlaced(const Upload& upload);
  // A row of tiles, or some small pictures that could wait; false when nothing is left.
  bool paintPiece(const Upload& upload);
  bool isMissing() const;  // something that the last drawing needed
  bool isExpecting() const { return !expected_.empty(); }
  unsigned piecesPainted() const { return piecesPainted_; }

  const std::vector<int>& pageHeights() const { return pageHeights_; }
  int height() const;  // of all pages
  // The height beyond which pages are opened only while drawings need them all.
  static int budget();
  bool hasSparePages() const;  // beyond those that the budget needs
  // Opens the pages of the budget now, so that no frame has to.
  void reserve();
  // Gives up all pages.
  void clear();

  // The scale that pictures are painted for: the screen's, but while the window is being dragged the one from before.
  float screenScale() const;
  void holdScale(float scale) { heldScale_ = scale; }  // 0 lets go

 private:
  struct Cell {
    int page, x, y;
    int columns = 0, rows = 0;  // of its slots
    uint64_t taken = 0;  // a bit for each
  };
  struct Work {
    PicturePtr picture;
    Picture::Painter painter;
  };

  Atlas();
  bool place(const PicturePtr& picture, bool mayGrow);
  bool beginPiece(const Upload& upload);
  bool paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload);
  std::optional<Picture::Tile> newTile(int width, int height, bool mayGrow);
  void openPage();
  void closeLastPage();
  void hold(const PicturePtr& picture);
  void drop(PicturePtr picture);

  std::vector<int> pageHeights_;
  std::vector<Cell> cells_;  // of all pages
  std::list<PicturePtr> held_;  // the one that has rested longest comes first
  std::vector<PicturePtr> placed_, covered_, missing_;  // not yet painted
  std::deque<PicturePtr> expected_;
  Work work_;  // the large one that is half painted
  PicturePtr white_;
  Pixels rows_, piece_;
  unsigned drawing_ = 1, piecesPainted_ = 0;
  float heldScale_ = 0;
};
