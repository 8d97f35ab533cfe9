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
  // `prefab` is the template of a BoardLine. Creates `count` pieces of the line in advance, so that the first
  // chains are drawn without a delay.
  LineRender(const Template& prefab, const Ref<SceneObject>& linesHolder, int count);

  void SetColors(const BoardLine::Colors& colors) { _colors = colors; }  // for the pieces that Add() draws later
  void Add(Vec2 point);  // extends the line to this point, which is a position within `linesHolder`
  void RemoveLastLine();
  void RemoveAllLines();

 private:
  List<Vec2> _linePoints;
  List<Ref<BoardLine>> _lines;
  BoardLine::Colors _colors;
  Keep<BoardLine::Pool> _pool = makeObject<BoardLine::Pool>();
};

// The flash in a cell in which a bonus figure appears. At the same time, a plate above the board shows how many
// hits this figure adds to a chain.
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
