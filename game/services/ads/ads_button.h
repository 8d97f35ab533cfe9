// Makes a button do its work only after an advertisement has been watched.
#pragma once
#include "engine/scene/component.h"
#include "game/services/ads/ads_manager.h"

class Button;

class AdsButton : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AdsButton, Component);

  static Ref<AdsButton> Create(const Ref<Button>& button, std::function<void()> clickAction, AdsManager::PlacementType placement);
};
