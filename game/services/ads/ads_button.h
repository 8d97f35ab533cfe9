// Makes a button do its work only after an advertisement has been watched. Without one to watch it is dim, and says so.
#pragma once
#include "engine/core/color.h"
#include "game/services/ads/ads_manager.h"

class Button;

class AdsButton : public Component {
 public:
  static constexpr bool joinsParent = true;
  COMPONENT(AdsButton, Component);

  // From now on the only thing that the button does.
  static Ref<AdsButton> Create(const Ref<Button>& button, std::function<void()> clickAction,
                               AdsManager::PlacementType placement);
  // Locked, it keeps the look that its owner gives it, whatever becomes of the advertisements.
  void SetLockChange(bool state) { _isLock = state; }

 private:
  void Init(const Ref<Button>& button, std::function<void()> clickAction, AdsManager::PlacementType placement);
  void OnAvailable(bool state);
  void OnClick();

  Ref<Button> _button;
  std::function<void()> _clickAction;
  AdsManager::PlacementType _placement = AdsManager::PlacementType::none;
  Color _normalColor;
  bool _isAvailable = false;
  bool _isLock = false;
};
