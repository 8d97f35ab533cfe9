// What the board shows for three anomalies: the sail of "blockage", the net of "force field", and the volcano. The
// Board has one object of each class.
#pragma once
#include "engine/draw/image.h"
#include "game/board/grid/cell_position.h"

class Cell;
class Label;

// A sail that covers the top left corner of the board. To remove it, the player must chain a number of figures of one
// colour. The sail counts them.
class BoardBlockageAnomaly : public Component {
 public:
  COMPONENT(BoardBlockageAnomaly, Component);

  bool IsActive = false;     // the sail still counts figures
  bool IsExplosive = false;  // the player has chained enough figures, so the Board removes the sail after this turn

  void Init(const CellGrid<Ref<Cell>>& cells, Vec2 cellSize);
  void DeInit();
  void ShowLockField(bool state);
  // Returns whether the sail covers this cell.
  bool IsBlockFigure(int x, int y) const { return x >= 0 && x <= _width && y >= 0 && y <= _height; }
  void SetChainSended(FigureType type, int count);
  FigureType Target() const { return _figureType; }  // the colour that the player must chain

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

  // `num` is the distance of the net from the middle of the board, in cells. A vertical net with `num` 1 is one cell
  // to the right of the middle, and a horizontal one is one cell above it.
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

// Restarts an effect with all its particles. This function doesn't hide the effect, so its own animation must do
// that.
void PlayFromStart(SceneObject& effect);
