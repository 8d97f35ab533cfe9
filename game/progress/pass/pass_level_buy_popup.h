// The popup in which the player buys the next level of the battle pass for rubies.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class ResourcePad;

class PassLevelBuyPopup : public Popup {
 public:
  COMPONENT(PassLevelBuyPopup, Popup);

  void Init();
  void OnBuyClick(std::function<void()> action) { _buyAction = std::move(action); }

 private:
  REQUIRED_FIELD(_priceButton, Ref<Button>);
  REQUIRED_FIELD(_pricePad, Ref<ResourcePad>);

  std::function<void()> _buyAction;
};
