#include "game/ui/popups/confirm_popup.h"

#include "engine/draw/image.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/resources/resource_button.h"
#include "game/ui/resources/resource_pad.h"
#include "game/ui/slots/gradient_slot.h"
#include "game/ui/slots/rarity_pad.h"

DESCRIBE_COMPONENT(ConfirmPopup);

void ConfirmPopup::SetTitle(const Text& title) { setText(_titleText, title); }
void ConfirmPopup::SetMessage(const Text& text) { setText(_messageText, text); }
void ConfirmPopup::SetButtonText(const Text& text) { setText(_buttonText, text); }

void ConfirmPopup::InitFree(std::function<void()> action, const Text& textButton) {
  IsAgree = false;
  _priceButton->object().setActive(false);
  _freeButton->object().setActive(true);
  SetButtonText(textButton);

  _freeButton->onClick.set(this, [this, action] {
    IsAgree = true;
    if (action) action();
  });
}

// Warns the player that he loses something if he confirms, for example an item that he sells.
void ConfirmPopup::WarnOfLoss() {
  for (const auto& button : {_freeButton, _priceButton}) button->get<Image>()->setSprite(_lossFrame);
  if (!_keepButton) return;

  _keepButton->get<Image>()->setSprite(_safeFrame);
  // Now _keepButton is the yellow one. So its text needs the outline that fits a yellow button.
  _keepText->setOutline(_buttonText->outline());
}

void ConfirmPopup::InitBuy(std::function<void()> action, ResourceType type, uint64_t price) {
  IsAgree = false;
  if (!resources.has(type)) resources.push_back(type);  // so that the resource bar shows how much the player has
  ShowPrice(type, price, /*isGain=*/false);

  if (!_resourceButton) _resourceButton = object().add<ResourceButton>();
  _resourceButton->Init(_priceButton, _buttonResPad, [this, action] {
    IsAgree = true;
    if (action) action();
  });
}

void ConfirmPopup::ShowItem(const Sprite& icon, RarityType rarity) {
  show(_itemRow, true);
  _itemSlot->SetIcon(icon);
  _itemSlot->SetRarity(rarity);
  _itemRarity->SetRarity(rarity);
}

void ConfirmPopup::ShowHeroes(const Hero& present, const Hero& other) {
  show(_heroRow, true);
  show(_asker, false);  // the heroes take the place of this figure
  setText(_heroNames[0], present.name);
  setText(_heroNames[1], other.name);
  setText(_heroLevels[0], LocalizeKey::GetLevel(present.level));
  setText(_heroLevels[1], LocalizeKey::GetLevel(other.level));
  ShowKeep(JsonLocalization::Localize("Popup.Confirm.account_keep_button", {present.name}));
}

void ConfirmPopup::ShowKeep(const Text& textButton) {
  show(_keepButton, true);
  setText(_keepText, textButton);
  setClick(_keepButton, this, [this] { Close(); });
}

void ConfirmPopup::InitSell(std::function<void()> action, ResourceType type, uint64_t price) {
  ShowPrice(type, price, /*isGain=*/true);
  ShowKeep(JsonLocalization::Localize("Popup.Confirm.sell_keep_button"));
  _priceButton->onClick.set(this, [action] { CallIfSet(action); });
}

// Shows the button with an amount: the price that the player pays, or, if `isGain` is true, what he gets.
void ConfirmPopup::ShowPrice(ResourceType type, uint64_t price, bool isGain) {
  _priceButton->object().setActive(true);
  _freeButton->object().setActive(false);
  _priceButton->setDimmed(false);
  bool mustPlayerPay = !isGain;
  if (_resourceButton) _resourceButton->IsCheck(mustPlayerPay);  // switches the price check on or off

  show(_sellText, isGain);
  _buttonResPad->SetShowPlus(isGain);
  _buttonResPad->Init(type, price);
}
