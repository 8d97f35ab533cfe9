#include "game/ui/widgets/tooltip.h"

#include <cmath>

#include "engine/draw/screen.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(Tooltip);

namespace {
// Returns how far the bubble has to move to the left (negative) or to the right, so that it is between the edges
// of the screen. `centre` is the middle of the bubble.
float ShiftOntoScreen(float centre, float halfWidth, float leftEdge, float rightEdge) {
  float distanceToLeft = centre - halfWidth - leftEdge;
  float distanceToRight = rightEdge - (centre + halfWidth);

  if (distanceToLeft < 0) return -distanceToLeft;
  if (distanceToRight < 0) return distanceToRight;
  return 0;
}

// Returns the width of the bubble's margins around its content, left and right together.
float PaddingOf(const LayoutElement& bubble) {
  auto layout = bubble.get<Layout>();
  return layout ? layout->padding().total().x : 0;
}

// Returns the width for a text that needs several lines, so that they become about equally long.
float WidthOfEvenLines(float textWidth, float widest) {
  if (textWidth <= widest) return textWidth;

  constexpr float roomForBreaks = 1.16f;  // because a line can only end between two words
  float lines = std::ceil(textWidth / widest);
  return std::min(widest, textWidth / lines * roomForBreaks);
}
}  // namespace

void Tooltip::created() {
  _instance = this;
  _switch->setActive(false);
}

void Tooltip::Show(Ref<SceneObject> target, const Text& text) { Show(target, text, Sprite()); }

void Tooltip::Show(Ref<SceneObject> target, const Text& text, const Sprite& sprite) {
  if (_instance && target) _instance->ShowAt(*target, text, sprite);
}

// Shows the bubble above the target. If there isn't enough space, shows it below.
void Tooltip::ShowAt(SceneObject& target, const Text& text, const Sprite& sprite) {
  Open(target, text, sprite);
  FitWidth();

  bool hasRoomAbove = Place(target, ArrowType::bottom);
  if (!hasRoomAbove) Place(target, ArrowType::top);
}

// Shows the bubble with a new text and image. FitWidth() and Place() then set its size and its place.
void Tooltip::Open(SceneObject& target, const Text& text, const Sprite& sprite) {
  _target = target;
  _popupBelow = PopupManager::GetLastPopup();  // the bubble disappears if another popup comes to the front
  setText(_text, text);
  showSprite(_image, sprite);
  _switch->setActive(true);
}

// Makes the bubble as wide as its text or image, up to a limit. A longer text gets several lines.
void Tooltip::FitWidth() {
  const auto& bubble = _containerLayout;
  if (!bubble) return;

  float padding = PaddingOf(*bubble);
  float widest = _maxWidth - padding;
  // If there is no label to measure, use the limit.
  float textWidth = _text ? WidthOfEvenLines(_text->preferredSize().x, widest) : widest;
  float imageWidth = isShown(_image) ? _image->object().size().x : 0;
  constexpr float roomForRounding = 2;  // so that the longest line isn't broken again
  float width = std::max(textWidth, imageWidth) + padding + roomForRounding;
  SetWidth(std::min(_maxWidth, width));
}

// Sets the width of the bubble, and also its present size. The layout needs the present width to calculate the
// height of the text.
void Tooltip::SetWidth(float width) {
  if (_containerLayout) _containerLayout->setWidth(width);
  _contentRect->setSize({width, _contentRect->size().y});
}

// Moves the bubble above its target (with the arrow at the bottom) or below it (with the arrow at the top).
// Returns false if there isn't enough space above the target.
bool Tooltip::Place(const SceneObject& target, ArrowType arrow) {
  bool isAbove = arrow == ArrowType::bottom;
  show(_arrowBottomSwitch, isAbove);
  show(_arrowTopSwitch, !isAbove);
  layoutNow();

  // `centre` is relative to this object, and `screen` to the canvas. They can be compared, because this object
  // covers the whole canvas.
  Vec2 centre = CentreFor(target, arrow);
  Vec2 halfSize = _contentRect->size() / 2;
  Box screen = Screen::current().safeArea();
  bool isTooHigh = centre.y + halfSize.y >= screen.max.y - _screenPadding;
  if (isAbove && isTooHigh) return false;

  float shift = ShiftOntoScreen(centre.x, halfSize.x, screen.min.x + _screenPadding, screen.max.x - _screenPadding);
  _container->setWorldPosition(object().toWorld() * (centre + Vec2{shift, 0}));
  ShiftArrows(-shift);
  return true;
}

// Returns where the middle of the bubble has to be, relative to this object.
Vec2 Tooltip::CentreFor(const SceneObject& target, ArrowType arrow) const {
  Matrix toOwn = object().toWorld().inverse();
  Box worldBox = target.worldBox();
  Box targetBox{toOwn * worldBox.min, toOwn * worldBox.max};

  float verticalGap = _horizontalPadding;
  float halfHeight = _contentRect->size().y / 2;
  bool isAbove = arrow == ArrowType::bottom;
  float y = isAbove ? targetBox.max.y + verticalGap + halfHeight : targetBox.min.y - verticalGap - halfHeight;
  return {targetBox.centre().x, y};
}

// Moves the arrows along the bubble, so that they still point at the target after the bubble has been shifted.
void Tooltip::ShiftArrows(float distance) const {
  for (const auto& slider : {_arrowBottom, _arrowTop}) {
    if (!slider) continue;
    float length = slider->object().size().x;
    slider->setValue(length > 0 ? 0.5f + distance / length : 0.5f);
  }
}

// Hides the bubble if its target has disappeared, or if another popup has opened or closed. Otherwise the bubble
// would cover the other popup and block the player's first touch there.
void Tooltip::update() {
  if (!_switch->isActiveSelf()) return;

  bool isTargetVisible = _target && _target->isActive();
  bool isSamePopup = PopupManager::GetLastPopup() == _popupBelow;
  if (!isTargetVisible || !isSamePopup) _switch->setActive(false);
}

Box Tooltip::reach(const SceneObject& object) const { return _switch->isActiveSelf() ? object.box() : nowhere; }
void Tooltip::pressed(const Pointer&) { _switch->setActive(false); }
