// What a chain shows beside its figures: the line through them, and the flash in which a Wild appears.
#pragma once
#include "engine/draw/image.h"
#include "game/core/enums.h"
#include "game/core/memory_pool.h"

// The piece of the line between two figures.
class BoardLine : public PoolItem {
 public:
  COMPONENT(BoardLine, PoolItem);
  using Pool = MemoryPool<BoardLine>;
};

class LineRender {
 public:
  LineRender(const Template& prefab, const Ref<SceneObject>& linesHolder, int count);

  void Add(Vec2 point);                        // in the holder's space
  void RemoveLastLine();
  void RemoveAllLines();

 private:
  List<Vec2> _linePoints;
  List<Ref<BoardLine>> _lines;
  Keep<BoardLine::Pool> _pool = makeObject<BoardLine::Pool>();
};

class FigureBonusEffect : public Component {
 public:
  COMPONENT(FigureBonusEffect, Component);
  void Show(Vec2 worldPosition, FigureType type);

 private:
  REQUIRED_FIELD(_spriteRenderer, Ref<Image>);
};
