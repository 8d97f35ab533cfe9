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
  bool IsOpen = true;       // false if the cell is a wall or a volcano
  bool IsLockDrop = false;  // no figure can fall into this cell now, because of a block in it or blocks around it

  void Initialize(CellPosition position);
  void SetColor(const LocationColorData& colors);
  // Prepares the cell for an item of this type. Some types turn the cell into a wall or a volcano. `extType` isn't
  // used.
  void SetBlockTypes(FigureType type, ExtBlockType extType);

  bool IsNeighbor(const Cell& other, bool diagonal) const { return Position.IsNeighbor(other.Position, diagonal); }
  Vec2 Place() const { return object().localPosition(); }

  // ---- Darkness

  // Returns whether the cell is dark. This happens when a lantern beside it breaks. The player can't select a
  // figure in a dark cell.
  bool IsOff() const { return _isOff; }
  void SetOff(bool state);

  // ---- What the cell holds

  // Returns the cell's figure. Returns null if there is none, or if `IsOpen` is false.
  Ref<Figure> OpenFigure() const;
  // Returns the cell's item if it is of class T, for example SoftBlock, and null otherwise.
  template <class T>
  Ref<T> Item() const {
    return dynamic_cast<T*>(ContainedItem.get());
  }
  bool HasContainAnything() const { return static_cast<bool>(ContainedItem); }  // holds a figure or a block
  bool IsFigure() const { return IsOpen && ContainFigure(); }                   // holds a figure
  bool ContainFigure() const;                                                   // the same, also for a closed cell
  bool IsBarrier() const { return HasContainAnything() && !ContainFigure(); }   // holds a block

  // ---- Whether figures can fall into the cell

  // Returns true if no figure can fall into the cell.
  bool IsLock() const { return !IsOpen || IsLockDrop; }
  // Returns true if a figure can fall into the cell now. In spite of its name, also does so while the cell still
  // holds a block that is breaking.
  bool IsEmpty() const { return !IsLock() && !ContainFigure(); }

  // ---- Changing what the cell holds

  // Puts an item into the cell. With `clear`, first removes the cell's old item from the board.
  void ChangeItem(const Ref<BoardItem>& item, bool clear);
  void ClearItem();  // removes the item from the board
  void ClearContained();  // empties the cell, but leaves the item on the board
  // Let a figure fall into this cell: the figure in `fromCell`, or a new one that falls along `path`. The path is a
  // list of positions like those of Place(), and ends with the Place() of this cell. `endDropAction` is called when
  // the figure has landed.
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
