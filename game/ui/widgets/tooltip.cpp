#include "game/ui/widgets/tooltip.h"

#include "engine/draw/screen.h"
#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "engine/ui/slider.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(Tooltip);

void Tooltip::created() {
  Instance = this;
  _switch->setActive(false);
}

void Tooltip::Show(Ref<SceneObject> target, const Text& text) { Show(target, text, Sprite()); }

void Tooltip::Show(Ref<SceneObject> target, const Text& text, const Sprite& sprite) {
  if (Instance && target) Instance->ShowAt(*target, text, sprite);
}

void Tooltip::ShowAt(SceneObject& target, const Text& text, const Sprite& sprite) {
  _target = target;
  _screen = PopupManager::GetLastPopup();
  setText(_text, text);
  showSprite(_image, sprite);
  _switch->setActive(true);
  FitWidth();

  bool hasRoomAbove = Place(target, ArrowType::bottom);
  if (!hasRoomAbove) Place(target, ArrowType::top);
}

// Makes the bubble as wide as its contents. If the text is too long for that, it gets several lines.
void Tooltip::FitWidth() {
  if (!_containerLayout) return;

  float textWidth = _text ? _text->preferredSize().x : _maxWidth;
  float imageWidth = isShown(_image) ? _image->object().size().x : 0;
  auto layout = _containerLayout->get<Layout>();
  float padding = layout ? layout->padding().total().x : 0;

  float width = std::max(textWidth, imageWidth) + padding;
  _containerLayout->setWidth(std::min(_maxWidth, width));
}

// Puts the bubble above its target if the arrow is at the bottom, and below it if the arrow is at the top. Returns
// false if there is no room above. All lengths are in the coordinates of this object.
bool Tooltip::Place(const SceneObject& target, ArrowType arrow) {
  bool isAbove = arrow == ArrowType::bottom;
  show(_arrowBottomSwitch, isAbove);
  show(_arrowTopSwitch, !isAbove);
  layoutNow();

  Matrix toOwn = object().toWorld().inverse();
  Box worldBox = target.worldBox();
  Box targetBox{toOwn * worldBox.min, toOwn * worldBox.max};
  Box screen = Screen::current().safeArea();
  Vec2 halfSize = _contentRect->size() / 2;

  Vec2 centre{targetBox.centre().x, 0};
  if (isAbove) centre.y = targetBox.max.y + _horizontalPadding + halfSize.y;
  else centre.y = targetBox.min.y - _horizontalPadding - halfSize.y;

  bool isTooHigh = centre.y + halfSize.y >= screen.max.y - _screenPadding;
  if (isAbove && isTooHigh) return false;

  // If the bubble would leave the screen at a side, it is shifted back.
  float shift = 0;
  float distanceToLeft = centre.x - halfSize.x - (screen.min.x + _screenPadding);
  float distanceToRight = screen.max.x - _screenPadding - (centre.x + halfSize.x);
  if (distanceToLeft < 0) shift = -distanceToLeft;
  else if (distanceToRight < 0) shift = distanceToRight;
  _container->setWorldPosition(object().toWorld() * (centre + Vec2{shift, 0}));

  // The arrow is shifted the other way, so that it still points at the target.
  for (const auto& slider : {_arrowBottom, _arrowTop}) {
    if (!slider) continue;
    float length = slider->object().size().x;
    slider->setValue(length > 0 ? 0.5f - shift / length : 0.5f);
  }
  return true;
}

// Hides the bubble if its target has disappeared, or if another popup is on top now. Otherwise the bubble would cover
// that popup and take the first touch.
void Tooltip::update() {
  if (!_switch->isActiveSelf()) return;

  bool isTargetVisible = _target && _target->isActive();
  bool isSamePopup = PopupManager::GetLastPopup() == _screen;
  if (!isTargetVisible || !isSamePopup) _switch->setActive(false);
}

Box Tooltip::reach(const SceneObject& object) const { return _switch->isActiveSelf() ? object.box() : nowhere; }
void Tooltip::pressed(const Pointer&) { _switch->setActive(false); }
