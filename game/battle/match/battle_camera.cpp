#include "game/battle/match/battle_camera.h"

#include "engine/draw/screen.h"
#include "game/board/fighters/character_controller.h"
#include "game/config/assets/game_setting.h"

DESCRIBE_COMPONENT(BattleCamera);

namespace {
constexpr float marginUp = 5;         // the room above the fighters' heads
constexpr float lockedHalfWidth = 4;  // half the width that is shown around a single fighter

// How far the layers of the scenery move when the camera moves by 1. The far layer moves as fast as the camera. So
// it stands still on the screen, like distant mountains.
constexpr float farShare = 1, nearShare = 0.35f, foregroundShare = -0.7f;

// Returns how far the middle of the battle's layout is below the middle of the screen, as a share of the screen's
// height. The layout contains the fighters, the board and the buttons, and is 1920 pixels high. On a taller screen,
// 15 % of the free room is below the layout, and the rest above.
float LayoutOffset(float screenHeight) {
  constexpr float layoutHeight = 1920, shareBelow = 0.15f, shareBelowIfCentred = 0.5f;
  float freeRoom = std::max(0.f, screenHeight - layoutHeight);
  float pixelsBelowMiddle = (shareBelowIfCentred - shareBelow) * freeRoom;
  return pixelsBelowMiddle / screenHeight;
}

void SetX(const Ref<SceneObject>& layer, float x) {
  if (layer) layer->setWorldPosition({x, layer->worldPosition().y});
}

// Hides the layers of the scenery that a battle doesn't need. The health bars would cover the kites in the sky, and
// the board covers the lower part of the floor.
void HideUnusedLayers(const Ref<SceneObject>& location) {
  if (!location) return;

  for (const char* name : {"Kites", "LowerFloor"}) {
    auto layer = location->child(name);
    if (layer) layer->setActive(false);
  }
}
}  // namespace

// Calculates the view that shows a box with both fighters in it. All sizes are in world units.
class BattleCamera::CameraBorder {
 public:
  struct Limits {
    float minHeight, maxHeight;
    float margin;     // the room on the left and right of the box
    float shiftDown;  // how far the view's centre is below the box, as a share of the view's height
  };

  explicit CameraBorder(const Limits& limits) : _limits(limits) {}

  // The edges of the box.
  void SetLeft(float x) { _left = x; }
  void SetRight(float x) { _right = x; }
  void SetTop(float y) { _top = y; }
  void SetDown(float y) { _down = y; }

  // Returns the view that shows the box. `aspect` is the screen's width divided by its height. The margins are
  // multiplied by `scale`.
  View GetPosition(float aspect, float scale);

 private:
  Limits _limits;
  float _top = 0, _left = 0, _right = 0, _down = 0;
  Vec2 _center;
};

// Returns the smallest view that shows the whole box. Its height stays between minHeight and maxHeight.
BattleCamera::View BattleCamera::CameraBorder::GetPosition(float aspect, float scale) {
  float width = _right - _left + 2 * _limits.margin * scale;
  float heightForWidth = width / aspect;

  // The new centre depends on the height. So the height is calculated with the last centre, which is near enough.
  float lastCentreY = _center.y;
  float heightForTop = 2 * (_top - lastCentreY + marginUp);

  float height = std::max({_limits.minHeight, heightForTop, heightForWidth});
  height = std::min(height, _limits.maxHeight);

  _center = {(_left + _right) / 2, _down - _limits.shiftDown * height};
  return {_center, height};
}

void BattleCamera::InitMenu() {
  auto& self = Instance();
  self._state = CameraState::menu;
  self._barCount = 0;
  self._bgFar = self._bgNear = self._bgForeground = nullptr;
  auto& camera = Screen::current().camera;
  camera.setPosition({});
  camera.setSize(0);  // 0 is the usual size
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
  _cameraBorder = make<CameraBorder>(
      CameraBorder::Limits{.minHeight = _heighMin, .maxHeight = _heighMax, .margin = _margin, .shiftDown = _shiftDown});
  player = std::move(hero);
  enemy = std::move(opponent);
  FindLayers(location);
  HideUnusedLayers(location);
  cameraLockedToPlayer = false;
}

// Stores the layers of the scenery that move with the camera.
void BattleCamera::FindLayers(const Ref<SceneObject>& location) {
  auto layer = [&](const char* name) { return location ? location->child(name) : nullptr; };
  _bgFar = layer("BackgroundFar");
  _bgNear = layer("BackgroundNear");
  _bgForeground = layer("Foreground");
}

void BattleCamera::SetFocusToPlayer() {
  cameraLockedToPlayer = true;
  JumpToFighters();
}

// During a battle, keeps the fighters visible. In the menus, the camera stands still.
void BattleCamera::BattleMode(bool smooth) {
  bool isInBattle = _state == CameraState::battle && player && player->HasCharacter();
  if (isInBattle) ShowFighters(smooth);
}

// Moves the camera so that the fighters are visible. Without `smooth`, it jumps there. With `smooth`, it moves a
// part of the way in each frame, and slows down before it arrives.
void BattleCamera::ShowFighters(bool smooth) {
  auto goal = GetGoal();

  float share = 1;
  if (smooth) share = std::min(static_cast<float>(gameClock.frame) * _smoothSpeed, 1.f);
  MoveTo(goal, share);
}

// Returns the view that shows the fighters.
BattleCamera::View BattleCamera::GetGoal() {
  MeasureFighters();
  Vec2 screen = Screen::current().size();
  float marginScale = _isEnemyBoss ? GameSetting::Camera().bossZoomRatio : 1;
  auto view = _cameraBorder->GetPosition(/*aspect=*/screen.x / screen.y, marginScale);
  if (_barCount > 0) view = WithRoomForBars(view);  // the bars between the fighters' feet and the board

  // On a tall screen, the board and the buttons are a bit below the middle. Raise the camera by the same distance,
  // so that the fighters appear lower, too.
  float cameraRise = LayoutOffset(screen.y) * view.height;
  view.centre.y += cameraRise;
  return view;
}

// Returns a slightly larger view, in which the fighters stand higher on the screen.
BattleCamera::View BattleCamera::WithRoomForBars(View view) const {
  bool isOneBar = _barCount == 1;
  float zoomOut = isOneBar ? 1.02f : 1.09f;  // so that the heads stay below the health bars
  float roomBelow = isOneBar ? 0.008f : 0.034f;  // how much higher the feet stand, as a share of the view's height

  // In `view`, the fighters' feet are above the centre, by the share `_shiftDown` of the view's height.
  float feetY = view.centre.y + _shiftDown * view.height;

  // In the new view, this share is larger, so that the feet appear higher on the screen.
  float newShare = _shiftDown + roomBelow;
  float newHeight = view.height * zoomOut;
  float newCentreY = feetY - newShare * newHeight;
  return {.centre = {view.centre.x, newCentreY}, .height = newHeight};
}

// Moves the camera by a share of the way to `goal`. If `share` is 1, it arrives.
void BattleCamera::MoveTo(const View& goal, float share) {
  auto& camera = Screen::current().camera;
  camera.setPosition(mix(camera.position(), goal.centre, share));
  camera.setSize(mix(camera.size(), goal.height / 2, share));
  UpdateBackground(camera.position().x);
}

// Sets the box that the camera must show: around both fighters, or only around the player's fighter.
void BattleCamera::MeasureFighters() {
  bool showsBoth = !cameraLockedToPlayer && enemy && enemy->HasCharacter();
  if (showsBoth) MeasureBoth();
  else MeasurePlayer();
}

void BattleCamera::MeasurePlayer() {
  Vec2 place = player->object().worldPosition();
  Vec2 size = player->Character()->BodySize();
  _cameraBorder->SetLeft(place.x - lockedHalfWidth);
  _cameraBorder->SetRight(place.x + lockedHalfWidth);
  _cameraBorder->SetDown(place.y);
  _cameraBorder->SetTop(place.y + size.y);
}

// The player's fighter stands on the left, and the opponent on the right.
void BattleCamera::MeasureBoth() {
  Vec2 place = player->object().worldPosition();
  Vec2 size = player->Character()->BodySize();
  Vec2 enemyPlace = enemy->object().worldPosition();
  Vec2 enemySize = enemy->Character()->BodySize();

  _cameraBorder->SetLeft(place.x - size.x / 2);
  _cameraBorder->SetRight(enemyPlace.x + enemySize.x / 2);
  _cameraBorder->SetDown(std::min(place.y, enemyPlace.y));
  _cameraBorder->SetTop(std::max(place.y + size.y, enemyPlace.y + enemySize.y));
}

void BattleCamera::UpdateBackground(float x) {
  SetX(_bgFar, x * farShare);
  SetX(_bgNear, x * nearShare);
  SetX(_bgForeground, x * foregroundShare);
}
