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
  if (!Place(target, ArrowType::bottom)) Place(target, ArrowType::top);
}

// As wide as its text asks for, up to the largest width; then the text breaks.
void Tooltip::FitWidth() {
  if (!_containerLayout) return;
  auto layout = _containerLayout->get<Layout>();
  float text = _text ? _text->preferredSize().x : _maxWidth, picture = isShown(_image) ? _image->object().size().x : 0;
  _containerLayout->setWidth(std::min(_maxWidth, std::max(text, picture) + (layout ? layout->padding().total().x : 0)));
}

// Everything is measured in the scene's own pixels. False when there is no room above.
bool Tooltip::Place(const SceneObject& target, ArrowType arrow) {
  bool isAbove = arrow == ArrowType::bottom;
  show(_arrowBottomSwitch, isAbove);
  show(_arrowTopSwitch, !isAbove);
  layoutNow();

  Matrix toOwn = object().toWorld().inverse();
  Box around = target.worldBox(), screen = Screen::current().safeArea();
  around = {toOwn * around.min, toOwn * around.max};
  Vec2 half = _contentRect->size() / 2;
  Vec2 place{around.centre().x,
             isAbove ? around.max.y + _horizontalPadding + half.y : around.min.y - _horizontalPadding - half.y};
  if (isAbove && place.y + half.y >= screen.max.y - _screenPadding) return false;

  float left = place.x - half.x - (screen.min.x + _screenPadding),
        right = place.x + half.x - (screen.max.x - _screenPadding);
  float shift = left < 0 ? -left : right > 0 ? -right : 0;
  _container->setWorldPosition(object().toWorld() * (place + Vec2{shift, 0}));
  for (const auto& slider : {_arrowBottom, _arrowTop}) {
    if (!slider) continue;
    float length = slider->object().size().x;
    slider->setValue(length > 0 ? 0.5f - shift / length : 0.5f);
  }
  return true;
}

// What it speaks of may go, or another popup come: it would float over that one and take its first touch.
void Tooltip::update() {
  if (!_switch->isActiveSelf() || (_target && _target->isActive() && PopupManager::GetLastPopup() == _screen)) return;
  _switch->setActive(false);
}

Box Tooltip::reach(const SceneObject& object) const { return _switch->isActiveSelf() ? object.box() : nowhere; }
void Tooltip::pressed(const Pointer&) { _switch->setActive(false); }
