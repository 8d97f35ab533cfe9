// One of the 36 cells of the board. It holds a figure, a block or nothing. Its object is named "column:row".
//
// The functions that return true for a cell:
//
//   a figure                             ContainFigure, IsFigure, HasContainAnything
//   a block                              IsLock, IsBarrier, HasContainAnything
//   a block that is breaking             IsEmpty, IsBarrier, HasContainAnything (figures can fall in already)
//   nothing                              IsEmpty
//   nothing, but blocks are around it    IsLock
//   a wall or a volcano                  IsLock (IsOpen is false)
#pragma once
#include "game/board/grid/board_item.h"
#include "game/board/grid/cell_position.h"
#include "game/core/memory_pool.h"

struct LocationColorData;

class Cell : public PoolItem {
 public:
  COMPONENT(Cell, PoolItem);
  using Pool = MemoryPool<Cell>;

  CellPosition Position;
  Ref<BoardItem> ContainedItem;
  bool IsOpen = true;       // false for walls and volcanoes, which never hold a figure
  bool IsLockDrop = false;  // no figure can fall into or through this cell, because a block is in it or around it

  void Initialize(CellPosition position);
  void SetColor(const LocationColorData& colors);
  void SetBlockTypes(FigureType type, ExtBlockType extType);
  // A cell becomes dark ("off") when a lantern beside it breaks. The player can't select a figure in a dark cell.
  bool IsOff() const { return _isOff; }
  void SetOff(bool state);

  // Returns the cell's item if it is of class T, and null otherwise.
  template <class T>
  Ref<T> Item() const {
    return dynamic_cast<T*>(ContainedItem.get());
  }
  // Returns the cell's figure, or null if the cell is closed or holds no figure.
  Ref<Figure> OpenFigure() const;
  bool ContainFigure() const;
  bool IsFigure() const { return IsOpen && ContainFigure(); }
  bool IsEmpty() const { return !IsLock() && !ContainFigure(); }
  bool IsLock() const { return !IsOpen || IsLockDrop; }
  bool HasContainAnything() const { return static_cast<bool>(ContainedItem); }
  bool IsBarrier() const { return HasContainAnything() && !ContainFigure(); }
  bool IsNeighbor(const Cell& other, bool diagonal) const { return Position.IsNeighbor(other.Position, diagonal); }
  Vec2 Place() const { return object().localPosition(); }

  // Puts an item into the cell. With `clear`, first removes the cell's old item from the board.
  void ChangeItem(const Ref<BoardItem>& item, bool clear);
  void ClearItem();       // removes the item from the board
  void ClearContained();  // empties the cell, but leaves the item on the board
  void MoveItemFromOtherCell(Cell& fromCell, BoardItem::EndDrop endDropAction);
  void MoveItemPathToCell(const Ref<BoardItem>& figure, const List<Vec2>& path, BoardItem::EndDrop endDropAction);

 private:
  REQUIRED_FIELD(_closeImage, Ref<Image>);
  REQUIRED_FIELD(_openImage, Ref<Image>);
  REQUIRED_FIELD(_darkSwitch, Ref<SceneObject>);
  FIELD(_lavaSwitch, Ref<SceneObject>);
  FIELD(_oddSprite, Sprite);  // the picture of every second cell, as on a chessboard
  bool _isOff = false;
};
