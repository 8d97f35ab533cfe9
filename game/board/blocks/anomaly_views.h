// Some battles have an anomaly, which is a special rule for the board. This header contains what three anomalies
// add to the board: the sail of "blockage", the net of "force field", and the volcano. The Board has one object of
// each class.
#pragma once
#include "engine/draw/image.h"
#include "game/board/grid/cell_position.h"

class Cell;
class Label;

// A sail that covers the top left corner of the board. To remove it, the player must chain a number of figures of
// one colour. These are the steps:
//
//   Init()                   spreads the sail, and chooses the colour; IsActive() is true
//   SetChainSended()         counts the figures of each chain; after enough of them, IsActive() is
//                            false, and IsExplosive() true
//   ShowLockField(false)     tears the sail off, but IsBlockFigure() is still true for the cells below it
//   DeInit()                 ends the anomaly: IsBlockFigure() is false for all cells
class BoardBlockageAnomaly : public Component {
 public:
  COMPONENT(BoardBlockageAnomaly, Component);

  void Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize);
  void SetChainSended(FigureType type, int count);  // call this after a chain of `count` figures of this colour
  void DeInit();
  void ShowLockField(bool state);  // false tears the sail off; only Init() uses true

  FigureType Target() const { return _figureType; }  // the colour that the player must chain
  bool IsActive() const { return _isActive; }        // returns whether the sail still counts figures
  bool IsExplosive() const { return _isExplosive; }  // returns whether enough figures are chained
  // Returns whether the sail covers this cell.
  bool IsBlockFigure(int x, int y) const { return x >= 0 && x <= _width && y >= 0 && y <= _height; }

 private:
  void CoverCells(Vec2 first, Vec2 last, Vec2 cellSize);

  REQUIRED_FIELD(_fieldRect, Ref<SceneObject>);  // the sail
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_countdownText, Ref<Label>);
  REQUIRED_FIELD(_maxText, Ref<Label>);
  REQUIRED_FIELD(_switchView, Ref<SceneObject>);
  REQUIRED_FIELD(_tornSwitch, Ref<SceneObject>);  // the two halves of the sail, which fly off
  bool _isActive = false;
  bool _isExplosive = false;
  int _countdown = 0;  // counts up, in spite of its name: how many figures the player has chained
  int _max = 0;        // how many figures the player must chain
  FigureType _figureType = FigureType::none;
  int _width = -1;   // the last column that the sail covers, counted from 0; -1 without a sail
  int _height = -1;  // the last row that the sail covers
};

// A net between two rows or two columns. No chain can cross it.
class BoardLockField : public Component {
 public:
  COMPONENT(BoardLockField, Component);

  // Shows or hides the net. A vertical net lies `num` cells to the right of the board's middle, and a horizontal
  // net lies this number of cells above the middle.
  void Init(bool state, bool isVertical, int num, Vec2 cellSize);
  void Hide() { Init(/*state=*/false, /*isVertical=*/false, /*num=*/0, /*cellSize=*/{}); }
  // Returns whether the net is between these two cells, so that no chain can join them.
  bool IsLock(CellPosition selected, CellPosition check) const;

 private:
  bool IsRightOrBelow(CellPosition at) const;

  REQUIRED_FIELD(_fieldSwitch, Ref<SceneObject>);
  bool _state = false;  // the net is shown
  bool _isVertical = false;
  int _num = 0;         // its distance from the board's middle, in cells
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

// Shows an effect from its beginning, with all its particles. Nothing hides the effect afterwards, so its own
// animation must do this.
void PlayFromStart(SceneObject& effect);
