// What the development tools use of the game above them. Hints, tooltips and advertisements set their own functions when
// the game starts; until then texts go to the log, and every advertisement has been watched at once.
#pragma once
#include <functional>

#include "engine/core/log.h"
#include "engine/ui/button.h"

struct DevHooks {
  std::function<void(const Text& text)> Hint = [](const Text& text) { logInfo(text); };
  std::function<void(Ref<SceneObject> target, const Text& text, const Sprite& sprite)> Tooltip = [](Ref<SceneObject>, const Text& text, const Sprite&) { logInfo(text); };
  // Makes a button play a rewarded advertisement.
  std::function<void(Ref<Button> button, std::function<void()> watched)> AdsButton = [](Ref<Button> button, std::function<void()> watched) {
    button->onClick.set(watched);
  };
};
inline DevHooks devHooks;
