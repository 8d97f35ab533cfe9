// Short functions for objects and components that a template may leave out. They do nothing if the reference is null.
//
//   show(_discountBadge, hasDiscount);
//   setText(_nameText, name);
#pragma once
#include "engine/draw/image.h"
#include "engine/draw/label.h"
#include "engine/ui/button.h"

// Shows or hides an object, the object of a component, or a whole list of them.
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

// Returns true if the part exists and show() hasn't hidden it. One of its parents may be hidden, though.
inline bool isShown(const Ref<SceneObject>& part) { return part && part->isActiveSelf(); }
template <std::derived_from<Component> T>
bool isShown(const Ref<T>& part) {
  return part && part->object().isActiveSelf();
}

inline void setText(const Ref<Label>& label, const Text& text) {
  if (label) label->setText(text);
}

// Sets the sprite and shows the image. If the sprite is empty, the image is hidden.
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

// Replaces all click handlers of the button. An empty action only removes them.
inline void setClick(const Ref<Button>& button, Object* owner, std::function<void()> action) {
  if (button) button->onClick.set(owner, std::move(action));
}
