// Makes a button show a rewarded advertisement. The button's action runs only after the player has watched it.
// While no advertisement is available, the button is dimmed, and a click shows a hint instead.
#pragma once
#include "engine/core/color.h"
#include "game/services/ads/ads_manager.h"

class Button;

class AdsButton : public Component {
 public:
  static constexpr bool joinsParent = true;  // in a template, the component belongs to the element around it
  COMPONENT(AdsButton, Component);

  // Adds an AdsButton to `button`, and returns it. If the button has an AdsButton already, only replaces its
  // action and its placement.
  static Ref<AdsButton> Create(const Ref<Button>& button, std::function<void()> clickAction,
                               AdsManager::PlacementType placement);
  // If `state` is true, the button stays as it is when advertisements become available or unavailable.
  void SetLockChange(bool state) { _isLock = state; }

 private:
  void Init(const Ref<Button>& button, std::function<void()> clickAction, AdsManager::PlacementType placement);
  void ListenToAvailability();
  void OnAvailable(bool state);
  void OnClick();

  Ref<Button> _button;
  std::function<void()> _clickAction;
  AdsManager::PlacementType _placement = AdsManager::PlacementType::none;
  Color _normalColor;
  bool _isAvailable = false;
  bool _isLock = false;
};
