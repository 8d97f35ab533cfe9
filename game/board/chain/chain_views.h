// Draws the line through the figures of a chain, and the flash that is shown when a bonus figure appears.
#pragma once
#include "engine/draw/image.h"
#include "game/config/text/localized_text.h"
#include "game/core/enums.h"
#include "game/core/memory_pool.h"

// The piece of the line between two figures.
class BoardLine : public PoolItem {
 public:
  COMPONENT(BoardLine, PoolItem);
  using Pool = MemoryPool<BoardLine>;

  struct Colors {
    Color edge;
    Color floor;  // between the edges, below the figures
  };
  void SetColors(const Colors& colors);

 private:
  REQUIRED_FIELD(_edge, Ref<Image>);
  REQUIRED_FIELD(_floor, Ref<Image>);
};

// The line through the figures of a chain. The Board adds a point for each selected figure.
class LineRender {
 public:
  // `prefab` is the template of a BoardLine. The first `count` pieces of the line are created now, so that the
  // first chains are drawn without a delay. More are created when they are needed.
  LineRender(const Template& prefab, const Ref<SceneObject>& linesHolder, int count);

  void SetColors(const BoardLine::Colors& colors) { _colors = colors; }  // of all pieces that are added from now on
  void Add(Vec2 point);  // leads the line to a point, in the local coordinates of `linesHolder`
  void RemoveLastLine();
  void RemoveAllLines();

 private:
  List<Vec2> _linePoints;
  List<Ref<BoardLine>> _lines;
  BoardLine::Colors _colors;
  Keep<BoardLine::Pool> _pool = makeObject<BoardLine::Pool>();
};

// A flash in the cell in which a bonus figure appears. A plate on the board's upper edge tells what the figure does.
class FigureBonusEffect : public Component {
 public:
  COMPONENT(FigureBonusEffect, Component);
  void Show(Vec2 worldPosition, FigureType type, int hits);

 private:
  REQUIRED_FIELD(_spriteRenderer, Ref<Image>);
  REQUIRED_FIELD(_words, Ref<SceneObject>);
  REQUIRED_FIELD(_wordsIcon, Ref<Image>);
  REQUIRED_FIELD(_wordsText, Ref<LocalizedText>);
};
