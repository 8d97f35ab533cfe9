// What the development tools use of the game above them. Advertisements set their function when the game starts; until then
// every one has been watched at once.
#pragma once
#include <functional>

#include "engine/ui/button.h"

struct DevHooks {
  // Makes a button play a rewarded advertisement.
  std::function<void(Ref<Button> button, std::function<void()> watched)> AdsButton = [](Ref<Button> button, std::function<void()> watched) {
    button->onClick.set(watched);
  };
};
inline DevHooks devHooks;
