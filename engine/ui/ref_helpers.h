// Parts that a template may leave out: every function here skips a missing one.
#pragma once
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/ui/button.h"

inline void show(const Ref<SceneObject>& part, bool state) {
  if (part) part->setActive(state);
}
template <std::derived_from<Component> T>
void show(const Ref<T>& part, bool state) {
  if (part) part->object().setActive(state);
}
template <class T>
void show(const List<Ref<T>>& parts, bool state) {
  for (const auto& part : parts) show(part, state);
}
// Whether it is there and switched on.
inline bool isShown(const Ref<SceneObject>& part) { return part && part->isActiveSelf(); }
template <std::derived_from<Component> T>
bool isShown(const Ref<T>& part) {
  return part && part->object().isActiveSelf();
}

inline void setText(const Ref<Label>& label, const Text& text) {
  if (label) label->setText(text);
}
// An image without a sprite is hidden.
inline void showSprite(const Ref<Image>& image, const Sprite& sprite) {
  if (!image) return;
  image->setSprite(sprite);
  show(image, static_cast<bool>(sprite));
}
inline void setColor(const Ref<Colored>& part, const Color& color) {
  if (part) part->setColor(color);
}
inline void setAlpha(const Ref<Colored>& part, float alpha) {
  if (part) part->setAlpha(alpha);
}
// The only thing that the button does from now on; an empty action stops it.
inline void setClick(const Ref<Button>& button, Object* owner, std::function<void()> action) {
  if (button) button->onClick.set(owner, std::move(action));
}
