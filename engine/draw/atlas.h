// Keeps the pictures that are on the screen in a few large textures, which are called pages. Also decides when each
// picture is painted. The atlas itself needs no display. The renderer uses it like this:
//
//   atlas.startDrawing();
//   atlas.use(picture);               for each picture of the frame; DrawList does this
//   atlas.paintPlaced(upload);        paints the small pictures that are new in this frame
//   atlas.paintPiece(upload);         paints a part of a large one; again and again, while the frame has time
//
// Pages stay open, because creating a texture takes longer than painting. A new picture replaces the pictures
// that haven't been shown for the longest time. The atlas has room for about five screens (budget()), which is
// one page on a phone. It opens further pages only if a single frame shows more.
//
// A page is a grid of equal cells, and pictures are cut into tiles. A full tile fills a cell. Several small tiles
// of the same size use one cell together. So any empty cell can take any new tile.
#pragma once
#include <deque>
#include <span>

#include "engine/draw/picture.h"

class Atlas {
 public:
  // The side of a cell in pixels. A tile has a border of one pixel on each side, because the graphics device also
  // reads the pixels beside a tile. A cell also has room for two half tiles beside each other, with their 4 borders.
  static constexpr int cellSide = Picture::tileSide + 4;
  static constexpr int cellsAcross = 31;
  static constexpr int pageWidth = cellSide * cellsAcross;

  // A function that copies pixels into a page. Their upper left corner goes to x, y.
  using Upload = std::function<void(int page, int x, int y, const Pixels& pixels)>;

  static Atlas& current();

  // ---- For DrawList, while it builds a frame

  void startDrawing();
  // Call this if DrawList must build the frame once more. The small pictures that it has used so far aren't painted
  // then, unless it uses them again.
  void cancelDrawing();
  // Call this for each picture of the frame. Returns false if the picture is large and isn't painted yet. Draw a
  // coarser one instead (Sprite::standIn).
  bool use(const PicturePtr& picture);
  // Call this if the player won't see the pictures for which use() was called in this frame: the loading overlay
  // hides them, or the frame isn't shown. The atlas then paints them in spare time or for the next frame, so that
  // this frame needn't wait for them.
  void postponePainting();
  // Returns a white picture, with which plain colours are drawn.
  const Picture& white();

  // ---- For paintAhead(), which has sprites painted before they are shown

  // Call this for a picture that a later frame may need. The atlas paints the picture in advance when no other
  // picture is waiting. If that would take an extra page, the picture is only painted when a frame needs it.
  void expect(const PicturePtr& picture);
  bool isExpecting() const { return !expected_.empty(); }  // some pictures of expect() aren't painted yet

  // ---- For Renderer, which has the pictures painted and creates a texture for each page

  size_t newPictureCount() const { return toPaintNow_.size(); }  // how many pictures paintPlaced() has to paint
  // Paints the small pictures that the frame needs, on several cores. Call it before you show the frame.
  void paintPlaced(const Upload& upload);
  // Paints a little more: a row of tiles of a large picture, or some small pictures whose painting was postponed
  // (see postponePainting()). Returns false if there is nothing left to paint, or if that needs another page and
  // `mayOpenPage` is false.
  bool paintPiece(const Upload& upload, bool mayOpenPage = true);
  bool isMissingPictures() const;  // some pictures that the last frame needed aren't painted yet
  unsigned piecesPainted() const { return piecesPainted_; }  // counts the successful calls of paintPiece()

  const std::vector<int>& pageHeights() const { return pageHeights_; }  // in pixels, like all heights here
  int height() const;          // of all pages together
  static int budget();         // the height that all pages have together, unless a frame needs more
  bool hasSparePages() const;  // a frame has needed extra pages, which are still open
  // Opens the pages (textures) that always stay open. Call this when the game starts, so that no frame has to wait
  // for them.
  void openPermanentPages();
  // Drops all pictures and pages.
  void clear();

  // ---- Scale

  // Returns the scale of the screen for which pictures are painted.
  float screenScale() const;
  // Sets the scale for which pictures are painted, so that it no longer follows the screen. Call this while the
  // player drags the window's edge, so that the pictures aren't painted again in every frame. freezeScale(0)
  // returns to the screen's own scale.
  void freezeScale(float scale) { frozenScale_ = scale; }

 private:
  // Divides a cell into slots of the same size. Each slot holds one tile.
  struct Grid {
    int columns = 0, rows = 0;
    int slots() const { return columns * rows; }
    bool operator==(const Grid&) const = default;
  };
  struct Cell {
    int page, x, y;
    Grid grid;             // only valid if a slot is taken
    uint64_t taken = 0;    // a bit for each slot, which is 1 if the slot holds a tile
    unsigned lastUse = 0;  // the number of the last frame that needed one of its tiles
    std::vector<PicturePtr> pictures;  // the finished pictures that have a tile in this cell

    int firstFreeSlot() const;
    bool hasFreeSlotFor(Grid tiles) const;
  };
  // A large picture that has been painted in part.
  struct Work {
    PicturePtr picture;
    Picture::Painter painter;
  };

  Atlas();

  // ---- Painting small pictures

  bool place(const PicturePtr& picture, bool mayUseExtraPages);
  void markAsUsed(const PicturePtr& picture);
  void paintIfPostponed(const PicturePtr& picture);
  void uploadTiles(const Picture& picture, const Pixels& pixels, const Upload& upload);
  void endPostponement();
  void fillToPaintNow();

  // ---- Painting large pictures

  bool paintNeededOrExpected(const Upload& upload, bool mayOpenPage);
  void removeFinishedFromExpected();
  bool continueNeeded(const PicturePtr& needed, const Upload& upload, bool mayOpenPage);
  bool hasRoomForRowOf(const Picture& picture) const;
  void continueExpected(const Upload& upload);
  PicturePtr nextNeeded() const;
  void startWork(const PicturePtr& picture);
  bool paintRowOfTiles(const PicturePtr& picture, bool mayUseExtraPages, const Upload& upload);
  bool addRowOfTiles(Picture& picture, bool mayUseExtraPages, const Upload& upload);
  bool addTile(Picture& picture, const Pixels& pixelsWithBorder, bool mayUseExtraPages, const Upload& upload);

  // ---- Finding room

  std::optional<Picture::Tile> newTile(int width, int height, bool mayUseExtraPages);
  Cell* findCell(Grid grid, bool mayUseExtraPages);
  size_t permanentCellCount() const;
  std::span<Cell> permanentCells();
  std::span<Cell> extraCells();
  Cell& cellOf(const Picture::Tile& tile) { return cells_[static_cast<size_t>(tile.cell)]; }
  Picture::Tile tileIn(const Cell& cell, int slot, int width, int height) const;
  static Cell* findRoom(std::span<Cell> cells, Grid grid);
  Cell* findOrMakeRoom(std::span<Cell> cells, Grid grid, unsigned keepUsedSince);
  Cell* clearUnusedOrOpenPage(Grid grid);
  static Cell* nextToEmpty(std::span<Cell> cells, unsigned keepUsedSince);
  void markAsInAtlas(const PicturePtr& picture);
  void dropPicturesIn(Cell& cell, unsigned keepUsedSince);
  void drop(const PicturePtr& picture);

  // ---- Pages

  void openPage();
  void removeSparePageIfUnused();
  std::vector<PicturePtr> picturesOn(int page) const;

  std::vector<int> pageHeights_;
  std::vector<Cell> cells_;  // of all pages
  unsigned frame_ = 1;       // the number of the present frame; counts each call of startDrawing()
  unsigned piecesPainted_ = 0;
  float frozenScale_ = 0;

  // Small pictures that have a place in the atlas, but aren't painted yet.
  std::vector<PicturePtr> toPaintNow_;    // this frame shows them
  std::vector<PicturePtr> toPaintLater_;  // the player can't see them at the moment

  std::vector<PicturePtr> neededLarge_;  // large pictures that the last frame needed before they were painted
  std::deque<PicturePtr> expected_;       // pictures that a later frame may need
  Work work_;
  PicturePtr white_;

  Pixels strip_, tilePixels_;  // only used within a call; members so that their memory is reused
};
