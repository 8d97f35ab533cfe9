// One of the 36 cells of the board. It holds a figure, a block or nothing. Its object is named "column:row".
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
  bool IsOpen = true;       // false for a wall or a volcano, which never holds a figure
  bool IsLockDrop = false;  // a block in this cell, or blocks around it, keep figures from falling into it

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

  // These tell whether the cell holds a figure, a block or nothing.
  bool HasContainAnything() const { return static_cast<bool>(ContainedItem); }
  bool ContainFigure() const;
  bool IsFigure() const { return IsOpen && ContainFigure(); }
  bool IsBarrier() const { return HasContainAnything() && !ContainFigure(); }  // a block, even if it is breaking now

  // IsLock: a wall, a volcano or a block keeps figures from falling into the cell. IsEmpty: a figure can fall
  // into it now, because it holds nothing, or only a block that is breaking.
  bool IsLock() const { return !IsOpen || IsLockDrop; }
  bool IsEmpty() const { return !IsLock() && !ContainFigure(); }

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
