// The anomalies that lie over the board as a whole.
#pragma once
#include "engine/draw/image.h"
#include "game/board/grid/cell_position.h"

class Cell;
class Label;

// The lost sail: it covers the top left corner until enough figures of its colour have been chained.
class BoardBlockageAnomaly : public Component {
 public:
  COMPONENT(BoardBlockageAnomaly, Component);

  bool IsActive = false;                       // it counts chains
  bool IsExplosive = false;                    // it goes at the end of this step

  void Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize);
  void DeInit();
  void ShowLockField(bool state);
  bool IsBlockFigure(int x, int y) const { return x >= 0 && x <= _width && y >= 0 && y <= _height; }
  void SetChainSended(FigureType type, int count);
  FigureType Target() const { return _figureType; }

 private:
  REQUIRED_FIELD(_fieldRect, Ref<SceneObject>);
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_countdownText, Ref<Label>);
  REQUIRED_FIELD(_maxText, Ref<Label>);
  REQUIRED_FIELD(_switchView, Ref<SceneObject>);
  int _countdown = 0, _max = 0;
  FigureType _figureType = FigureType::none;
  int _width = -1, _height = -1;               // the last column and row below it
};

// The tight net: a wall between two rows or columns that no chain can cross.
class BoardLockField : public Component {
 public:
  COMPONENT(BoardLockField, Component);

  // `num`: cells to the right of the board's middle, or above it.
  void Init(bool state, bool isVertical, int num, Vec2 cellSize);
  bool IsLock(CellPosition selected, CellPosition check) const;

 private:
  REQUIRED_FIELD(_fieldSwitch, Ref<SceneObject>);
  bool _state = false, _isVertical = false;
  int _num = 0;
};

// The chimney at the foot of the board.
class BoardVolcanoAnomaly : public Component {
 public:
  COMPONENT(BoardVolcanoAnomaly, Component);

  void Init(bool state) { object().setActive(state); }
  void Eruption();

 private:
  REQUIRED_FIELD(_eruptionSwitch, Ref<SceneObject>);
};

// A show that hides itself at its end, played from its beginning with all its particles.
void PlayAnew(SceneObject& effect);
