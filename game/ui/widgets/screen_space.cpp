#include "game/ui/widgets/screen_space.h"

#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"

DESCRIBE_COMPONENT(CheckInScreenSpace);
DESCRIBE_COMPONENT(ScreenSpace);

namespace {
bool IsInCanvas(const SceneObject& element) {
  for (const auto* place = &element; place; place = place->parent())
    if (place == &Screen::current().canvas()) return true;
  return false;
}

// Pixels counted from the lower left corner.
Vec2 ToScreen(Vec2 world) {
  Vec2 pixels = Screen::current().toPixels(world);
  return {pixels.x, Screen::current().pixels().y - pixels.y};
}

void Report(bool result, bool& state, const Action<bool>& action) {
  if (result == state) return;
  state = result;
  action(result);
}
}  // namespace

void CheckInScreenSpace::fixedStep() {
  if (!IsActive) return;
  Vec2 place = ToScreen(object().worldPosition());
  if (samePlace(place, _lastPosition)) return;
  Report(IsOnScreen(place), IsScreen, IsScreenAction);
  _lastPosition = place;
}

bool CheckInScreenSpace::IsOnScreen(Vec2 place) const {
  return IsInCanvas(object()) && place.y > _downOffset && place.y < Screen::current().pixels().y;
}

void ScreenSpace::created() {
  if (IsInCanvas(object())) _mode = ModeType::ui;
  else if (get<SpriteView>()) _mode = ModeType::sprite_render;
}

void ScreenSpace::update() {
  const auto& screen = Screen::current();
  // The interface moves with the camera: there only the place on the screen counts.
  Vec2 place = _mode == ModeType::ui ? ToScreen(object().worldPosition()) : object().worldPosition();
  bool hasMoved = !samePlace(place, std::exchange(_lastPosition, place));
  bool hasCameraMoved =
      !samePlace(screen.camera.position(), std::exchange(_lastCameraPosition, screen.camera.position()));

  const Box all{{0, 0}, screen.pixels()};
  if (_mode == ModeType::ui && hasMoved) {
    Box box = RectTransformToScreenSpace(object());
    bool touches = box.max.x >= 0 && box.max.y >= 0 && box.min.x <= all.max.x && box.min.y <= all.max.y;
    Report(touches, _isScreen, OnScreenAction);
  } else if (_mode == ModeType::sprite_render && (hasMoved || hasCameraMoved)) {
    Report(all.contains(ToScreen(place)), _isScreen, OnScreenAction);
  }
}

Box ScreenSpace::RectTransformToScreenSpace(const SceneObject& element) {
  Box world = element.worldBox();
  return {ToScreen(world.min), ToScreen(world.max)};
}
