#include "game/battle/match/battle_camera.h"

#include "engine/draw/screen.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"

DESCRIBE_COMPONENT(BattleCamera);

namespace {
constexpr float marginUp = 5;                    // room above the heads
constexpr float lockedHalfWidth = 4;             // of the box around a hero who is shown alone
// Of the height that a tall phone has beyond the battle's page, this share lies below the page and the rest above it.
constexpr float pageHeight = 1920, roomBelow = 0.15f;
// How much of the camera's way a layer goes along.
constexpr float farShare = 1, nearShare = 0.35f, foregroundShare = -0.7f;

void SetX(const Ref<SceneObject>& layer, float x) {
  if (layer) layer->setWorldPosition({x, layer->worldPosition().y});
}
}  // namespace

CameraBorder::View CameraBorder::GetPosition(float aspect, float scale) {
  float width = _right - _left + 2 * _limits.margin * scale;
  float forTop = std::max(_limits.heighMin, 2 * (_top - _center.y + marginUp));
  float height = std::min(_limits.heighMax, std::max(forTop, width / aspect));
  _center = {(_left + _right) / 2, _down - _limits.shiftDown * height};
  return {_center, height};
}

void BattleCamera::InitMenu() {
  auto& self = Instance();
  self._state = CameraState::menu;
  self._bgFar = self._bgNear = self._bgForeground = nullptr;
  auto& camera = Screen::current().camera;
  camera.setPosition({});
  camera.setSize(0);
}

void BattleCamera::SetSettings(BattleType battleType) {
  const auto& settings = GameSetting::Camera();
  bool isWide = battleType == BattleType::hunt || battleType == BattleType::eventmap;
  _heighMax = isWide ? settings.heighMaxHunt : settings.heighMax;
  _heighMin = isWide ? settings.heighMinHunt : settings.heighMin;
}

void BattleCamera::InitBattle(Ref<CharacterController> hero, Ref<CharacterController> opponent,
                              const Ref<SceneObject>& location, BattleType battleType) {
  SetSettings(battleType);
  _state = CameraState::battle;
  _isEnemyBoss = false;
  _cameraBorder =
      ::CameraBorder({.heighMin = _heighMin, .heighMax = _heighMax, .margin = _margin, .shiftDown = _shiftDown});
  player = std::move(hero);
  enemy = std::move(opponent);
  auto layer = [&](const char* name) { return location ? location->child(name) : nullptr; };
  _bgFar = layer("BackgroundFar");
  _bgNear = layer("BackgroundNear");
  _bgForeground = layer("Foreground");
  if (auto kites = layer("Kites")) kites->setActive(false);      // the health bars hang there
  cameraLockedToPlayer = false;
}

void BattleCamera::SetFocusToPlayer() {
  cameraLockedToPlayer = true;
  BattleMode(false);
}

void BattleCamera::BattleMode(bool smooth) {
  if (_state != CameraState::battle || !player || !player->HasCharacter()) return;
  FrameFighters();
  auto& screen = Screen::current();
  auto goal = _cameraBorder.GetPosition(screen.size().x / screen.size().y,
                                        _isEnemyBoss ? GameSetting::Camera().bossZoomRatio : 1);
  goal.centre.y += (0.5f - roomBelow) * std::max(0.f, 1 - pageHeight / screen.size().y) * goal.height;
  float share = smooth ? std::min(static_cast<float>(gameClock.frame) * _smoothSpeed, 1.f) : 1;
  screen.camera.setPosition(mix(screen.camera.position(), goal.centre, share));
  screen.camera.setSize(mix(screen.camera.size(), goal.height / 2, share));
  UpdateBackground(screen.camera.position().x);
}

void BattleCamera::FrameFighters() {
  Vec2 place = player->object().worldPosition(), size = player->Character()->BodySize();
  Box box{{place.x - lockedHalfWidth, place.y}, {place.x + lockedHalfWidth, place.y + size.y}};
  if (!cameraLockedToPlayer && enemy && enemy->HasCharacter()) {
    Vec2 other = enemy->object().worldPosition(), otherSize = enemy->Character()->BodySize();
    box = {{place.x - size.x / 2, std::min(place.y, other.y)},
           {other.x + otherSize.x / 2, std::max(box.max.y, other.y + otherSize.y)}};
  }
  _cameraBorder.SetLeft(box.min.x);
  _cameraBorder.SetRight(box.max.x);
  _cameraBorder.SetDown(box.min.y);
  _cameraBorder.SetTop(box.max.y);
}

void BattleCamera::UpdateBackground(float x) {
  SetX(_bgFar, x * farShare);
  SetX(_bgNear, x * nearShare);
  SetX(_bgForeground, x * foregroundShare);
}
