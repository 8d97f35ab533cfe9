// The popup in which the player buys the next level of the battle pass for rubies.
#pragma once
#include "game/ui/popups/popup.h"

class Button;
class Label;
class LocalizedText;
class ResourcePad;

class PassLevelBuyPopup : public Popup {
 public:
  COMPONENT(PassLevelBuyPopup, Popup);

  void Init();
  void OnBuyClick(std::function<void()> action) { _buyAction = std::move(action); }

 private:
  REQUIRED_FIELD(_priceButton, Ref<Button>);
  REQUIRED_FIELD(_pricePad, Ref<ResourcePad>);
  REQUIRED_FIELD(_headerText, Ref<LocalizedText>);
  REQUIRED_FIELD(_levelText, Ref<Label>);

  std::function<void()> _buyAction;
};
