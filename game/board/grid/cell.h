// One of the board's 36 places. Its object is named "column:row".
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
  bool IsOpen = true;                          // it can hold figures
  bool IsLockDrop = false;                     // it neither gives nor takes a falling figure

  void Initialize(CellPosition position);
  void SetColor(const LocationColorData& colors);
  void SetBlockTypes(FigureType type, ExtBlockType extType);
  // Dark: a lantern beside it is broken, and its figure can't be chained.
  bool IsOff() const { return _isOff; }
  void SetOff(bool state);

  // Its item, if that is of this class.
  template <class T>
  Ref<T> Item() const {
    return dynamic_cast<T*>(ContainedItem.get());
  }
  Ref<Figure> OpenFigure() const;              // none in a closed cell
  bool ContainFigure() const;
  bool IsFigure() const { return IsOpen && ContainFigure(); }
  bool IsEmpty() const { return !IsLock() && !ContainFigure(); }
  bool IsLock() const { return !IsOpen || IsLockDrop; }
  bool HasContainAnything() const { return static_cast<bool>(ContainedItem); }
  bool IsBarrier() const { return HasContainAnything() && !ContainFigure(); }
  bool IsNeighbor(const Cell& other, bool diagonal) const { return Position.IsNeighbor(other.Position, diagonal); }
  Vec2 Place() const { return object().localPosition(); }

  void ChangeItem(const Ref<BoardItem>& item, bool clear);
  void ClearItem();                            // the item leaves the board
  void ClearContained();                       // the item is only forgotten
  void MoveItemFromOtherCell(Cell& fromCell, BoardItem::EndDrop endDropAction);
  void MoveItemPathToCell(const Ref<BoardItem>& figure, const List<Vec2>& path, BoardItem::EndDrop endDropAction);

 private:
  REQUIRED_FIELD(_closeImage, Ref<Image>);
  REQUIRED_FIELD(_openImage, Ref<Image>);
  REQUIRED_FIELD(_darkSwitch, Ref<SceneObject>);
  FIELD(_lavaSwitch, Ref<SceneObject>);
  FIELD(_oddSprite, Sprite);                   // open cells alternate like those of a chessboard
  bool _isOff = false;
};
