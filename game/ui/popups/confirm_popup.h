// A popup that asks the player to confirm something. It has a title, a message and a button. The player confirms by
// pressing the button, and declines by closing the popup. ShowHeroes() and InitSell() also show a button for
// declining.
//
//   auto popup = PopupManager::Open<ConfirmPopup>();
//   if (!popup) return;
//   popup->SetTitle(title);
//   popup->SetMessage(message);
//   popup->InitBuy([popup] { popup->Close(); Buy(); }, ResourceType::ruby, 50);      // or InitFree, or InitSell
//
// The button only runs the action. The popup stays open until the action closes it.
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

  struct Hero {
    Text name;
    int level;
  };

  // True if the player has pressed the button of InitFree or InitBuy. You can read this after the popup has closed,
  // instead of passing an action.
  bool IsAgree = false;

  void SetTitle(const Text& title);
  void SetMessage(const Text& text);

  // Shows a button with a text and without a price.
  void InitFree(std::function<void()> action, const Text& textButton);
  void SetButtonText(const Text& text);  // replaces the text that InitFree has set
  // Shows a button with a price. If the player can't pay the price, the button opens the shop instead of running
  // the action.
  void InitBuy(std::function<void()> action, ResourceType type, uint64_t price);
  // Shows an item above the message, for example the item that the player wants to sell.
  void ShowItem(const Sprite& icon, RarityType rarity);
  // Shows two heroes side by side above the message: the one that the player has, and the one that he would get.
  void ShowHeroes(const Hero& present, const Hero& other);
  // Shows a button with the amount that the player gets, for example "+50" for selling an item.
  void InitSell(std::function<void()> action, ResourceType type, uint64_t price);
  // Shows a button that declines, for example "Keep it". It does the same as the close button.
  void ShowKeep(const Text& textButton);

  // Warns the player that he will lose something that can't be restored: the confirming button gets a warning
  // colour, and the declining one an inviting colour. Call this after InitFree or InitSell.
  void WarnOfLoss();

 protected:
  FIELD(_titleText, Ref<Label>);
  FIELD(_messageText, Ref<Label>);
  FIELD(_buttonText, Ref<Label>);
  FIELD(_lossFrame, Sprite);     // the confirming button's picture after WarnOfLoss
  FIELD(_safeFrame, Sprite);     // the picture of _keepButton after WarnOfLoss
  FIELD(_itemRow, Ref<SceneObject>);
  FIELD(_itemSlot, Ref<GradientSlot>);
  FIELD(_itemRarity, Ref<RarityPad>);
  FIELD(_heroRow, Ref<SceneObject>);
  FIELD(_asker, Ref<SceneObject>);  // a figure above the title; ShowHeroes() replaces it by the two heroes
  FIELD(_heroNames, List<Ref<Label>>);
  FIELD(_heroLevels, List<Ref<Label>>);
  FIELD(_keepButton, Ref<Button>);  // declines; hidden until ShowKeep()
  FIELD(_keepText, Ref<Label>);
  REQUIRED_FIELD(_freeButton, Ref<Button>);
  REQUIRED_FIELD(_priceButton, Ref<Button>);
  FIELD(_sellText, Ref<Label>);  // stands beside the price if the player sells something
  REQUIRED_FIELD(_buttonResPad, Ref<ResourcePad>);
  Ref<ResourceButton> _resourceButton;

 private:
  void ShowPrice(ResourceType type, uint64_t price, bool isGain);
};
