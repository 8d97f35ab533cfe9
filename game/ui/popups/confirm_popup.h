// The one popup that asks "really?": a title, a message and one button, which may carry a price or a gain. Closing it
// any other way means no. It stays open until the action closes it.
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

  bool IsAgree = false;                          // the player has pressed the button of a free or a paid action

  void SetTitle(const Text& title);
  void SetMessage(const Text& text);
  void SetButtonText(const Text& text);

  void InitFree(std::function<void()> action, const Text& textButton);
  // He gives up what he won't get back: the button doesn't invite.
  void WarnOfLoss();
  // Costs something: without enough of it, the button leads to the shop.
  void InitBuy(std::function<void()> action, ResourceType type, uint64_t price);
  // Shows above the message the item that the question is about.
  void ShowItem(const Sprite& icon, RarityType rarity);
  // Brings something.
  void InitSell(std::function<void()> action, ResourceType type, uint64_t price);

 protected:
  FIELD(_titleText, Ref<Label>);
  FIELD(_messageText, Ref<Label>);
  FIELD(_buttonText, Ref<Label>);
  FIELD(_lossFrame, Sprite);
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
