// Views of the anomalies that cover the board as a whole, instead of single cells. The Board owns one of each.
#pragma once
#include "engine/draw/image.h"
#include "game/board/grid/cell_position.h"

class Cell;
class Label;

// A sail that covers the top left corner of the board. It counts the chained figures of one colour. When there have
// been enough, the Board removes the sail at the end of the step.
class BoardBlockageAnomaly : public Component {
 public:
  COMPONENT(BoardBlockageAnomaly, Component);

  bool IsActive = false;     // the sail counts chains
  bool IsExplosive = false;  // enough figures have been chained, so the sail goes at the end of this step

  void Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize);
  void DeInit();
  void ShowLockField(bool state);
  // Returns whether the sail covers this cell.
  bool IsBlockFigure(int x, int y) const { return x >= 0 && x <= _width && y >= 0 && y <= _height; }
  void SetChainSended(FigureType type, int count);
  FigureType Target() const { return _figureType; }  // the colour that counts

 private:
  REQUIRED_FIELD(_fieldRect, Ref<SceneObject>);
  REQUIRED_FIELD(_figureImage, Ref<Image>);
  REQUIRED_FIELD(_countdownText, Ref<Label>);
  REQUIRED_FIELD(_maxText, Ref<Label>);
  REQUIRED_FIELD(_switchView, Ref<SceneObject>);
  int _countdown = 0;  // the figures chained so far; despite its name it counts up
  int _max = 0;        // the figures that are needed
  FigureType _figureType = FigureType::none;
  int _width = -1;   // the last column that the sail covers, counted from 0
  int _height = -1;  // the last row
};

// A net between two rows or two columns. No chain can cross it.
class BoardLockField : public Component {
 public:
  COMPONENT(BoardLockField, Component);

  // `num` tells how many cells the net is to the right of the board's middle, or above it if it isn't vertical.
  void Init(bool state, bool isVertical, int num, Vec2 cellSize);
  // Returns whether the net separates these two cells.
  bool IsLock(CellPosition selected, CellPosition check) const;

 private:
  bool IsBeyond(CellPosition at) const;

  REQUIRED_FIELD(_fieldSwitch, Ref<SceneObject>);
  bool _state = false;
  bool _isVertical = false;
  int _num = 0;
};

// The volcano below the board. The screen shows it as a chimney.
class BoardVolcanoAnomaly : public Component {
 public:
  COMPONENT(BoardVolcanoAnomaly, Component);

  void Init(bool state) { object().setActive(state); }
  void Eruption();

 private:
  REQUIRED_FIELD(_eruptionSwitch, Ref<SceneObject>);
};

// Plays an effect from its beginning, with all its particles. The effect must hide itself when it ends.
void PlayFromStart(SceneObject& effect);
