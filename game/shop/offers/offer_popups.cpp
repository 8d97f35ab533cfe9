/*
 * Both popups hand the offer on to other views and load its picture in a task that may outlast
 * them. The first leaves everything to one OfferSingleTemplate, while the second fills its own
 * slot and overlay at once and adds the skin later.
 */
#include "game/shop/offers/offer_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/shop/offers/offer_card.h"
#include "game/shop/offers/offer_controller.h"
#include "game/shop/offers/offer_skin.h"
#include "game/ui/popups/confirm_popup.h"
#include "game/ui/popups/popup_manager.h"
#include "game/ui/slots/setter_resource_slot.h"

DESCRIBE_COMPONENT(OfferScreenPopup);
DESCRIBE_COMPONENT(OfferOncePopup);

void OfferScreenPopup::Init(const Ptr<OfferData>& data) {
  _singleTemplate = OfferSingleTemplate::Create(_offerContainer);
  _singleTemplate->DeleteAction = [this] { Close(); };
  run(_singleTemplate->InitTask(data));
}

Ref<OfferSkin> OfferScreenPopup::OfferSkin() const { return _singleTemplate ? _singleTemplate->offerSkin : nullptr; }

void OfferOncePopup::Init(const Ptr<OfferData>& data) {
  OfferId = data->info->id;
  _setterSlot->InitGoodsMini(data->info, data->offer);
  setClick(_skipButton, this, [this] { OnSkipButton(); });
  _offerOverlay->Init(*data);
  run(ShowSkin(data));
}

// Takes the pointer by value, because the coroutine still uses `data` after the wait, when a
// reference could dangle.
Task<> OfferOncePopup::ShowSkin(Ptr<OfferData> data) {
  auto skinPrefab = co_await OfferController::GetOnceSkinPrefab(data->info->skin);
  if (!skinPrefab || !isAlive()) co_return;

  // The `::` is needed because the method OfferSkin() hides the class of that name here.
  _offerSkin = skinPrefab.instantiate(_offerContainer)->get<::OfferSkin>();
  if (_offerSkin) _offerSkin->Init(data);
}

// Asks the player to confirm that he declines the offer.
void OfferOncePopup::OnSkipButton() {
  auto confirmPopup = PopupManager::Open<ConfirmPopup>();
  if (!confirmPopup) return;

  confirmPopup->SetTitle(LocalizeKey::GetConfirmSkipOfferHeader());
  confirmPopup->SetMessage(LocalizeKey::GetConfirmSkipOfferReview());
  // The player may answer after the offer popup has gone, so the Ref is checked first. SkipAction
  // is read only then, so it can be set after Init().
  auto skip = [offerPopup = Ref(this), confirmPopup] {
    confirmPopup->Close();
    if (offerPopup) CallIfSet(offerPopup->SkipAction);
  };
  confirmPopup->InitFree(skip, LocalizeKey::GetConfirmSkipOfferButton());  // a button without a price
}
