// The popup that asks the player to confirm something. It has a title, a message and one button. If the player closes
// it without the button, the answer is no.
//
//   auto popup = PopupManager::Open<ConfirmPopup>();
//   if (!popup) return;
//   popup->SetTitle(title);
//   popup->SetMessage(message);
//   popup->InitBuy([popup] { popup->Close(); Buy(); }, ResourceType::ruby, 50);      // or InitFree, or InitSell
//
// The popup doesn't close when the button is pressed. The action has to do that.
#pragma once
#include "engine/draw/sprite.h"
#include "game/core/enums.h"
#include "game/ui/popups/popup.h"

class Button;
class GradientSlot;
class Label;
class RarityPad;
class ResourceButton;
class ResourcePad;

class ConfirmPopup : public Popup {
 public:
  COMPONENT(ConfirmPopup, Popup);

  bool IsAgree = false;  // the player has pressed the button; not set after InitSell

  void SetTitle(const Text& title);
  void SetMessage(const Text& text);
  void SetButtonText(const Text& text);

  // The button has a text and no price.
  void InitFree(std::function<void()> action, const Text& textButton);
  // The button shows a price. If the player can't pay it, the button leads to the shop instead of running the action.
  void InitBuy(std::function<void()> action, ResourceType type, uint64_t price);
  // Shows the item that the question is about, above the message.
  void ShowItem(const Sprite& icon, RarityType rarity);
  // The button shows what the player gets.
  void InitSell(std::function<void()> action, ResourceType type, uint64_t price);

  // Gives the button of InitFree a less inviting look, because the player will lose something for good.
  void WarnOfLoss();

 protected:
  FIELD(_titleText, Ref<Label>);
  FIELD(_messageText, Ref<Label>);
  FIELD(_buttonText, Ref<Label>);
  FIELD(_lossFrame, Sprite);  // the button's picture after WarnOfLoss
  FIELD(_itemRow, Ref<SceneObject>);
  FIELD(_itemSlot, Ref<GradientSlot>);
  FIELD(_itemRarity, Ref<RarityPad>);
  REQUIRED_FIELD(_freeButton, Ref<Button>);
  REQUIRED_FIELD(_priceButton, Ref<Button>);
  REQUIRED_FIELD(_buttonResPad, Ref<ResourcePad>);
  Ref<ResourceButton> _resourceButton;

 private:
  void ShowPrice(ResourceType type, uint64_t price, bool isGain);
};
