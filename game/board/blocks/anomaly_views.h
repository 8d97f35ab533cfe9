// The pictures of three anomalies on the board: the sail of "blockage", the net of "force field", and the
// volcano. The Board has one object of each class.
#pragma once
#include "engine/draw/image.h"
#include "game/board/grid/cell_position.h"

class Cell;
class Label;

// A sail that covers the top left corner of the board. To remove it, the player must chain a number of figures of
// one colour. These are the steps:
//
//   Init()                   spreads the sail, and chooses the colour; IsActive() is true
//   SetChainSended()         counts the figures of each chain; after enough of them, only IsExplosive() is true
//   ShowLockField(false)     tears the sail off, but IsBlockFigure() is still true for its cells
//   DeInit()                 frees the cells
class BoardBlockageAnomaly : public Component {
 public:
  COMPONENT(BoardBlockageAnomaly, Component);

  void Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize);
  void SetChainSended(FigureType type, int count);  // `count` figures of this colour have been chained
  void DeInit();
  void ShowLockField(bool state);  // false tears the sail off

  FigureType Target() const { return _figureType; }  // the colour that the player must chain
  bool IsActive() const { return _isActive; }        // returns whether the sail still counts figures
  bool IsExplosive() const { return _isExplosive; }  // returns whether enough figures are chained
  // Returns whether the sail covers this cell.
  bool IsBlockFigure(int x, int y) const { return x >= 0 && x <= _width && y >= 0 && y <= _height; }

 private:
  void CoverCells(Vec2 first, Vec2 last, Vec2 cellSize);

  REQUIRED_FIELD(_fieldRect, Ref<SceneObject>);
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_countdownText, Ref<Label>);
  REQUIRED_FIELD(_maxText, Ref<Label>);
  REQUIRED_FIELD(_switchView, Ref<SceneObject>);
  REQUIRED_FIELD(_tornSwitch, Ref<SceneObject>);  // the two halves of the sail, which fly off
  bool _isActive = false;
  bool _isExplosive = false;
  int _countdown = 0;  // counts up, in spite of its name: how many figures the player has chained
  int _max = 0;        // how many figures he must chain
  FigureType _figureType = FigureType::none;
  int _width = -1;   // the last column that the sail covers, counted from 0
  int _height = -1;  // the last row
};

// A net between two rows or two columns. No chain can cross it.
class BoardLockField : public Component {
 public:
  COMPONENT(BoardLockField, Component);

  // Shows the net if `state` is true, and hides it otherwise. `num` is its distance from the middle of the board
  // in cells: to the right for a vertical net, and upwards for a horizontal one.
  void Init(bool state, bool isVertical, int num, Vec2 cellSize);
  void Hide() { Init(/*state=*/false, /*isVertical=*/false, /*num=*/0, /*cellSize=*/{}); }
  // Returns whether the net separates these two cells.
  bool IsLock(CellPosition selected, CellPosition check) const;

 private:
  bool IsBeyond(CellPosition at) const;

  REQUIRED_FIELD(_fieldSwitch, Ref<SceneObject>);
  bool _state = false;
  bool _isVertical = false;
  int _num = 0;
};

// The volcano below the board. Its eruptions set figures on fire.
class BoardVolcanoAnomaly : public Component {
 public:
  COMPONENT(BoardVolcanoAnomaly, Component);

  void Init(bool state) { object().setActive(state); }
  void Eruption();

 private:
  REQUIRED_FIELD(_eruptionSwitch, Ref<SceneObject>);
};

// Restarts an effect with all its particles. This function doesn't hide the effect, so its
// own animation must do that.
void PlayFromStart(SceneObject& effect);
