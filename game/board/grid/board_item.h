// BoardItem is the base of everything that a cell of the board can hold: figures and blocks.
#pragma once
#include <functional>

#include "engine/draw/image.h"
#include "engine/template/template.h"
#include "game/core/enums.h"
#include "game/core/pool_item.h"

class Cell;
class Figure;

// The ice over a frozen figure or soft block.
class FreezeBoardItem : public Component {
 public:
  COMPONENT(FreezeBoardItem, Component);

  void Init();
  void Show(bool state);

 private:
  REQUIRED_FIELD(_showSwitch, Ref<SceneObject>);  // plays how the item freezes
  REQUIRED_FIELD(_hideSwitch, Ref<SceneObject>);  // plays how the item thaws
  bool _lastState = false;
};

class BoardItem : public PoolItem {
 public:
  COMPONENT(BoardItem, PoolItem);
  using EndDrop = std::function<void(const Ref<Figure>&)>;

  Ref<::Cell> Cell;  // the item's cell; while a figure flies to a fighter, the cell that it has left
  FigureType ItemType = FigureType::none;
  ExtBlockType ExtItemType = ExtBlockType::none;
  bool IsFreeze = false;  // a frozen item can't be selected, dimmed or damaged

  // The next three are for figures. Most blocks ignore them, because they don't fall and can't be selected.

  // Lets the item fall along `path`, and calls `endDropAction` when it has landed.
  virtual void DropTo(const List<Vec2>& /*path*/, EndDrop /*endDropAction*/) {}
  // Shows the item as usual again, neither selected nor dimmed. With `animate`, its look changes gradually, and
  // with `punch`, it also bounces.
  virtual void ResetView(bool /*punch*/, bool /*animate*/) {}
  // Dims the item, which the player then can't select until ResetView is called.
  virtual void Dissable() {}

  virtual void SetPosition(Vec2 position) { object().setLocalPosition(position); }
  // Removes the item from the board at once.
  virtual void Remove() { object().destroy(); }

  void SetCell(const Ref<::Cell>& cell);
  void SetSprite(const Sprite& sprite);
  bool IsNeighbor(const BoardItem& other, bool diagonal) const;
  // Prepares the item to be frozen. Call this before ShowFreeze.
  void CreateFreeze(const Template& prefab);
  void ShowFreeze(bool state);

 protected:
  REQUIRED_FIELD(_image, Ref<Image>);

 private:
  Ref<FreezeBoardItem> _freezeItem;
};
