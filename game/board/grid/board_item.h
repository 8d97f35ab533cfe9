// BoardItem is the base of everything that a cell of the board can hold: figures and blocks. To put an item into
// a cell, call Board::CreateItemForCell.
#pragma once
#include <functional>

#include "engine/draw/image.h"
#include "engine/template/template.h"
#include "game/core/enums.h"
#include "game/core/pool_item.h"

class Cell;
class Figure;
class FreezeBoardItem;

class BoardItem : public PoolItem {
 public:
  COMPONENT(BoardItem, PoolItem);
  using EndDrop = std::function<void(const Ref<Figure>&)>;

  // The cell that holds the item. Cell::ChangeItem sets this. A figure that flies to a fighter keeps its last cell.
  Ref<::Cell> Cell;
  FigureType ItemType = FigureType::none;
  ExtBlockType ExtItemType = ExtBlockType::none;  // for example a mine on a figure, or the kind of a soft block
  bool IsFreeze = false;  // a frozen item can't be selected, dimmed or damaged

  // ---- For figures, which can fall and can be selected

  // Lets the item fall along `path`, and calls `endDropAction` when the item has landed.
  virtual void DropTo(const List<Vec2>& path, EndDrop endDropAction);
  // Shows the item as usual again, neither selected nor dimmed. With `animate`, the look changes gradually. With
  // `punch`, the item also bounces.
  virtual void ResetView(bool punch, bool animate);
  // Dims a figure. The player can't select it until ResetView is called. A HardBlock removes itself instead.
  virtual void Dissable();

  // ---- For all items

  virtual void SetPosition(Vec2 position) { object().setLocalPosition(position); }
  // Removes the item from the board at once.
  virtual void Remove() { object().destroy(); }

  bool HasTypes(FigureType type, ExtBlockType extType) const { return ItemType == type && ExtItemType == extType; }
  void SetCell(const Ref<::Cell>& cell);  // only stores the cell; to put the item there, call Cell::ChangeItem
  void LeaveCell();  // empties the item's cell, unless the cell holds another item already
  void SetSprite(const Sprite& sprite);
  bool IsNeighbor(const BoardItem& other, bool diagonal) const;

  // ---- Ice, in the anomaly "freeze". `prefab` is the template of a FreezeBoardItem.

  void CreateFreeze(const Template& prefab);  // creates the ice, which ShowFreeze() shows later
  void ShowFreeze(bool state);                // freezes the item, or thaws it

 protected:
  REQUIRED_FIELD(_image, Ref<Image>);

 private:
  Ref<FreezeBoardItem> _freezeItem;
};

// The ice over a frozen figure or soft block.
class FreezeBoardItem : public Component {
 public:
  COMPONENT(FreezeBoardItem, Component);

  void Init();  // hides the ice at once
  void Show(bool state);

 private:
  REQUIRED_FIELD(_showSwitch, Ref<SceneObject>);  // plays how the item freezes
  REQUIRED_FIELD(_hideSwitch, Ref<SceneObject>);  // plays how the item thaws
  bool _lastState = false;
};
