#include "game/ui/widgets/screen_space.h"

#include "engine/draw/screen.h"
#include "engine/draw/sprite_view.h"

DESCRIBE_COMPONENT(CheckInScreenSpace);
DESCRIBE_COMPONENT(ScreenSpace);

namespace {
// Returns whether an object is part of the UI, and not of the scene behind it.
bool IsInCanvas(const SceneObject& element) {
  for (const auto* ancestor = &element; ancestor; ancestor = ancestor->parent())
    if (ancestor == &Screen::current().canvas()) return true;
  return false;
}

// Converts a world position to pixels on the screen. {0, 0} is the lower left corner of the screen.
Vec2 ToScreen(Vec2 world) {
  Vec2 pixels = Screen::current().toPixels(world);
  return {pixels.x, Screen::current().pixels().y - pixels.y};
}
}  // namespace

// If the object has moved since the last step, checks again whether it is on the screen. IsScreenAction reports a
// change.
void CheckInScreenSpace::fixedStep() {
  if (!_isActive) return;

  Vec2 position = ToScreen(object().worldPosition());
  if (samePlace(position, _lastPosition)) return;

  bool wasOnScreen = IsScreen;
  IsScreen = IsOnScreen(position);
  if (IsScreen != wasOnScreen) IsScreenAction(IsScreen);
  _lastPosition = position;
}

bool CheckInScreenSpace::IsOnScreen(Vec2 position) const {
  bool isAtScreenHeight = position.y > _downOffset && position.y < Screen::current().pixels().y;
  return isAtScreenHeight && IsInCanvas(object());
}

void ScreenSpace::created() {
  if (IsInCanvas(object())) _mode = ModeType::ui;
  else if (get<SpriteView>()) _mode = ModeType::sprite_render;
}

// Checks the visibility only if the object or the camera has moved since the last frame.
void ScreenSpace::update() {
  if (_mode == ModeType::none) return;

  bool hasMoved = UpdatePositions();
  if (!hasMoved) return;

  bool wasOnScreen = _isScreen;
  _isScreen = IsOnScreen();
  if (_isScreen != wasOnScreen) OnScreenAction(_isScreen);
}

// Stores the current positions of the object and the camera. Returns whether the object has moved on the screen.
bool ScreenSpace::UpdatePositions() {
  // The UI moves together with the camera. So when the camera moves, the world position of a UI element changes,
  // but its place on the screen doesn't. Therefore only its place on the screen counts.
  bool isUi = _mode == ModeType::ui;
  Vec2 position = object().worldPosition();
  if (isUi) position = ToScreen(position);
  bool hasObjectMoved = !samePlace(position, _lastPosition);
  _lastPosition = position;

  Vec2 cameraPosition = Screen::current().camera.position();
  bool hasCameraMoved = !samePlace(cameraPosition, _lastCameraPosition);
  _lastCameraPosition = cameraPosition;

  return hasObjectMoved || (hasCameraMoved && !isUi);
}

// For a UI element, it is enough if a part of it is on the screen. For a sprite, its position counts.
bool ScreenSpace::IsOnScreen() const {
  const Box screen{{0, 0}, Screen::current().pixels()};
  if (_mode == ModeType::sprite_render) return screen.contains(ToScreen(object().worldPosition()));

  Box box = RectTransformToScreenSpace(object());
  return box.max.x >= 0 && box.max.y >= 0 && box.min.x <= screen.max.x && box.min.y <= screen.max.y;
}

Box ScreenSpace::RectTransformToScreenSpace(const SceneObject& element) {
  Box world = element.worldBox();
  return {ToScreen(world.min), ToScreen(world.max)};
}
