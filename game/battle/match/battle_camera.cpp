#include "game/battle/match/battle_camera.h"

#include "engine/draw/screen.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"

DESCRIBE_COMPONENT(BattleCamera);

namespace {
constexpr float marginUp = 5;         // the room above the fighters' heads
constexpr float lockedHalfWidth = 4;  // half the width that is shown around a single fighter

// The battle's screen is designed for a height of 1920. A taller screen has additional room: 15 % of it is below the
// page and 85 % above.
constexpr float pageHeight = 1920, roomBelow = 0.15f;

// How far each layer moves if the camera moves by 1. A layer that moves as far as the camera seems to be far away.
constexpr float farShare = 1, nearShare = 0.35f, foregroundShare = -0.7f;

void SetX(const Ref<SceneObject>& layer, float x) {
  if (layer) layer->setWorldPosition({x, layer->worldPosition().y});
}
}  // namespace

// The view is as high as the widest or the highest part of the box needs, but stays between heighMin and heighMax.
CameraBorder::View CameraBorder::GetPosition(float aspect, float scale) {
  float width = _right - _left + 2 * _limits.margin * scale;
  float heightForWidth = width / aspect;
  float heightForTop = 2 * (_top - _center.y + marginUp);  // _center is still the result of the call before
  float height = std::max({_limits.heighMin, heightForTop, heightForWidth});
  height = std::min(height, _limits.heighMax);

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

// Sets the fighters that the camera follows, and the layers of the scenery that it moves.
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
  auto kites = layer("Kites");
  if (kites) kites->setActive(false);  // in a battle, the kites would be behind the health bars

  cameraLockedToPlayer = false;
}

void BattleCamera::SetFocusToPlayer() {
  cameraLockedToPlayer = true;
  BattleMode(false);
}

// Moves the camera so that both fighters are visible. With `smooth`, it only comes closer to that in each frame.
void BattleCamera::BattleMode(bool smooth) {
  if (_state != CameraState::battle || !player || !player->HasCharacter()) return;

  FrameFighters();
  auto& screen = Screen::current();
  float aspect = screen.size().x / screen.size().y;
  float marginScale = _isEnemyBoss ? GameSetting::Camera().bossZoomRatio : 1;
  auto goal = _cameraBorder.GetPosition(aspect, marginScale);

  // On a tall screen, the page is below the middle. So the view's centre moves up, and the fighters appear lower.
  float additionalHeight = std::max(0.f, 1 - pageHeight / screen.size().y) * goal.height;
  goal.centre.y += (0.5f - roomBelow) * additionalHeight;

  // Each frame moves the camera by a fraction of the remaining distance, so it slows down before it arrives.
  float share = smooth ? std::min(static_cast<float>(gameClock.frame) * _smoothSpeed, 1.f) : 1;
  screen.camera.setPosition(mix(screen.camera.position(), goal.centre, share));
  screen.camera.setSize(mix(screen.camera.size(), goal.height / 2, share));
  UpdateBackground(screen.camera.position().x);
}

// Sets the box that the camera must show. It contains both fighters, or only the player's if the camera is locked to
// him.
void BattleCamera::FrameFighters() {
  Vec2 place = player->object().worldPosition();
  Vec2 size = player->Character()->BodySize();
  float top = place.y + size.y;

  bool showsBoth = !cameraLockedToPlayer && enemy && enemy->HasCharacter();
  if (!showsBoth) {
    _cameraBorder.SetLeft(place.x - lockedHalfWidth);
    _cameraBorder.SetRight(place.x + lockedHalfWidth);
    _cameraBorder.SetDown(place.y);
    _cameraBorder.SetTop(top);
    return;
  }

  Vec2 enemyPlace = enemy->object().worldPosition();
  Vec2 enemySize = enemy->Character()->BodySize();
  float enemyTop = enemyPlace.y + enemySize.y;
  _cameraBorder.SetLeft(place.x - size.x / 2);
  _cameraBorder.SetRight(enemyPlace.x + enemySize.x / 2);
  _cameraBorder.SetDown(std::min(place.y, enemyPlace.y));
  _cameraBorder.SetTop(std::max(top, enemyTop));
}

void BattleCamera::UpdateBackground(float x) {
  SetX(_bgFar, x * farShare);
  SetX(_bgNear, x * nearShare);
  SetX(_bgForeground, x * foregroundShare);
}
