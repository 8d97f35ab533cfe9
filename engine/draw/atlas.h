// Keeps the pictures that are on the screen in large textures, the pages of the atlas, and decides when each is
// painted. The atlas itself needs no display. The renderer uses it like this:
//
//   atlas.startDrawing();
//   atlas.use(picture);               for each picture of the frame; DrawList does this
//   atlas.paintPlaced(upload);        paints the small pictures that are new in this frame
//   atlas.paintPiece(upload);         paints a part of a large one; again and again, while the frame has time to spare
//
// Pages stay open, since new texture memory takes longer to get than painting. A new picture takes the place of those
// that haven't been shown for the longest time. The atlas has room for about five screens (budget()), which is one
// page on a phone. It grows beyond that only if a single frame shows more.
//
// A page is a grid of equal cells. Pictures are cut into tiles. A full tile fills a cell; small tiles of the same size
// share one. So any cell that becomes free can take any new tile.
#pragma once
#include <deque>
#include <span>

#include "engine/draw/picture.h"

class Atlas {
 public:
  // Each tile has a border of one pixel, which repeats its neighbours. Otherwise the graphics device would mix in
  // wrong colours at the edges. The other two pixels make room for two half tiles, each with a border.
  static constexpr int cellSide = Picture::tileSide + 4;
  static constexpr int cellsAcross = 31;
  static constexpr int pageWidth = cellSide * cellsAcross;

  // Copies pixels into a page. Their upper left corner goes to x, y.
  using Upload = std::function<void(int page, int x, int y, const Pixels& pixels)>;

  static Atlas& current();

  // ---- While a drawing is built

  void startDrawing();
  // Says that the drawing needs this picture. Returns false if it is a large one that isn't painted yet:
  // draw something else in its place.
  bool use(const PicturePtr& picture);
  // Says that everything that the drawing has used so far is hidden by something else. Even its small
  // pictures can then be painted later.
  void cover();
  // Returns a white picture, with which plain colours are drawn.
  const Picture& white();
  // Says that a later drawing may need this picture. It is painted when nothing else
  // waits, if it fits into the budget.
  void expect(const PicturePtr& picture);

  // ---- Painting

  // Paints the small pictures that the drawing needs, on several cores. Call it before you show the drawing.
  void paintPlaced(const Upload& upload);
  // Paints a row of tiles of a large picture, or some small pictures that could wait.
  // Returns false if nothing is left.
  bool paintPiece(const Upload& upload);
  bool isMissing() const;  // pictures that the last drawing needed aren't painted yet
  bool isExpecting() const { return !expected_.empty(); }
  unsigned piecesPainted() const { return piecesPainted_; }  // counts the successful calls of paintPiece()

  // ---- Pages

  const std::vector<int>& pageHeights() const { return pageHeights_; }
  int height() const;          // of all pages together
  static int budget();         // the height that all pages have together, unless a frame needs more
  bool hasSparePages() const;  // there are more pages than the budget needs
  // Opens all pages of the budget, so that no frame has to wait for them.
  void reserve();
  // Drops all pictures and pages.
  void clear();

  // ---- Scale

  // The scale of the screen for which pictures are painted. While the player drags the window's edge, holdScale()
  // keeps the old scale, so that not every size on the way is painted. holdScale(0) goes back to the screen's own.
  float screenScale() const;
  void holdScale(float scale) { heldScale_ = scale; }

 private:
  // How a cell is divided into slots for equal tiles.
  struct Grid {
    int columns = 0, rows = 0;
    int slots() const { return columns * rows; }
    bool operator==(const Grid&) const = default;
  };
  struct Cell {
    int page, x, y;
    Grid grid;           // only valid if a slot is taken
    uint64_t taken = 0;  // a bit for each slot
  };
  // A large picture that has been painted in part.
  struct Work {
    PicturePtr picture;
    Picture::Painter painter;
  };

  Atlas();

  // Painting
  bool place(const PicturePtr& picture, bool mayGrow);
  bool beginPiece(const Upload& upload);
  bool paintRowOfTiles(const PicturePtr& picture, bool mayGrow, const Upload& upload);

  // Finding room
  std::optional<Picture::Tile> newTile(int width, int height, bool mayGrow);
  Cell* findCell(Grid grid, bool mayGrow);
  static Cell* findRoom(std::span<Cell> cells, Grid grid);
  Cell* makeRoom(std::span<Cell> cells, Grid grid, unsigned drawing);
  void hold(const PicturePtr& picture);
  void drop(PicturePtr picture);

  // Pages
  void openPage();
  void closeLastPage();

  std::vector<int> pageHeights_;
  std::vector<Cell> cells_;  // of all pages
  unsigned drawing_ = 1;     // the number of the present drawing
  unsigned piecesPainted_ = 0;
  float heldScale_ = 0;

  std::list<PicturePtr> held_;       // all that can be drawn, in the order of their last use
  std::vector<PicturePtr> placed_;   // small ones with a place, but not painted yet
  std::vector<PicturePtr> covered_;  // the same, but hidden, so that they can wait
  std::vector<PicturePtr> missing_;  // large ones that the drawing needs
  std::deque<PicturePtr> expected_;
  Work work_;
  PicturePtr white_;

  Pixels rows_, tilePixels_;  // only used within a call; members so that their memory is reused
};
