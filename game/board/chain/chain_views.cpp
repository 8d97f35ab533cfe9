#include "game/board/chain/chain_views.h"

#include <numbers>

#include "game/config/assets/icon_setting.h"
#include "game/core/sound_manager.h"

DESCRIBE_COMPONENT(BoardLine);
DESCRIBE_COMPONENT(FigureBonusEffect);

LineRender::LineRender(const Template& prefab, const Ref<SceneObject>& linesHolder, int count) {
  _pool->Spawn(prefab, linesHolder).WithInitialSize(count);
}

void LineRender::Add(Vec2 point) {
  if (!_linePoints.empty()) {
    Vec2 back = _linePoints.back() - point;
    _lines.push_back(_pool->Single());
    auto& line = _lines.back()->object();
    line.setSize({back.length(), line.size().y});
    line.setRotation(std::atan2(back.y, back.x) * 180 / std::numbers::pi_v<float>);
    line.setLocalPosition(point + back / 2);
  }
  _linePoints.push_back(point);
}

void LineRender::RemoveLastLine() {
  if (!_linePoints.empty()) _linePoints.pop_back();
  if (_lines.empty()) return;
  _pool->Despawn(_lines.back());
  _lines.pop_back();
}

void LineRender::RemoveAllLines() {
  while (!_linePoints.empty()) RemoveLastLine();
}

void FigureBonusEffect::Show(Vec2 worldPosition, FigureType type) {
  object().setActive(false);
  object().setWorldPosition(worldPosition);
  _spriteRenderer->setSprite(IconSetting::Icons().figures.GetSprite(type));
  object().setActive(true);
  SoundManager::PlaySound(AppSounds::CreateBonus);
}
