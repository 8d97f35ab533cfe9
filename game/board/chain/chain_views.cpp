#include "game/board/chain/chain_views.h"

#include <numbers>

#include "game/board/grid/board.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(BoardLine);
DESCRIBE_COMPONENT(FigureBonusEffect);

void BoardLine::SetColors(const Colors& colors) {
  _edge->setColor(colors.edge);
  _floor->setColor(colors.floor);
}

LineRender::LineRender(const Template& prefab, const Ref<SceneObject>& linesHolder, int count) {
  _pool->Spawn(prefab, linesHolder).WithInitialSize(count);
}

// Adds a point, and draws a line to it from the point before.
void LineRender::Add(Vec2 point) {
  if (!_linePoints.empty()) {
    Vec2 toPrevious = _linePoints.back() - point;
    float degrees = std::atan2(toPrevious.y, toPrevious.x) * 180 / std::numbers::pi_v<float>;
    Vec2 middle = point + toPrevious / 2;

    Ref<BoardLine> line = _pool->Single();
    _lines.push_back(line);
    line->SetColors(_colors);
    line->object().setSize({toPrevious.length(), line->object().size().y});
    line->object().setRotation(degrees);
    line->object().setLocalPosition(middle);
  }
  _linePoints.push_back(point);
}

// Removes the last point, and the line to it. The first point has no line.
void LineRender::RemoveLastLine() {
  if (!_linePoints.empty()) _linePoints.pop_back();
  if (_lines.empty()) return;

  _pool->Despawn(_lines.back());
  _lines.pop_back();
}

void LineRender::RemoveAllLines() {
  while (!_linePoints.empty()) RemoveLastLine();
}

void FigureBonusEffect::Show(Vec2 worldPosition, FigureType type, int hits) {
  object().setActive(false);  // so that the effect plays from its beginning
  object().setWorldPosition(worldPosition);

  // Show the words above the board, where they cover no figure. The badge with the number of hits marks this place.
  auto hitsBadge = object().above<Board>()->object().find("_hitsBadge");
  _words->setWorldPosition(hitsBadge->worldPosition());

  auto sprite = IconSetting::Icons().figures.GetSprite(type);
  _spriteRenderer->setSprite(sprite);
  _wordsIcon->setSprite(sprite);
  _wordsText->SetValue(hits);
  object().setActive(true);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}
