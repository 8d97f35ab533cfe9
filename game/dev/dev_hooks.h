// What the development tools use of the game above them. Hints, tooltips, confirmations and advertisements set their own functions
// when the game starts; until then everything is agreed to at once.
#pragma once
#include <functional>

#include "engine/core/log.h"
#include "engine/ui/button.h"

struct DevQuestion {
  Text title, message, button;
};

struct DevHooks {
  std::function<void(const Text& text)> Hint = [](const Text& text) { logInfo(text); };
  std::function<void(Ref<SceneObject> target, const Text& text, const Sprite& sprite)> Tooltip = [](Ref<SceneObject>, const Text& text, const Sprite&) { logInfo(text); };
  std::function<void(const DevQuestion& question, std::function<void()> agreed)> Confirm = [](const DevQuestion&, std::function<void()> agreed) { agreed(); };
  // Makes a button play a rewarded advertisement.
  std::function<void(Ref<Button> button, std::function<void()> watched)> AdsButton = [](Ref<Button> button, std::function<void()> watched) {
    button->onClick.set(watched);
  };
};
inline DevHooks devHooks;
