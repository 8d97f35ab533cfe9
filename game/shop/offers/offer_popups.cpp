#include "game/shop/offers/offer_popups.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/files/offer_trigger_setting_data.h"
#include "game/config/text/localize_key.h"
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

Task<> OfferOncePopup::ShowSkin(Ptr<OfferData> data) {
  auto picture = co_await OfferController::GetOnceSkinPrefab(data->info->skin);
  if (!picture || !isAlive()) co_return;
  _offerSkin = picture.instantiate(_offerContainer)->get<::OfferSkin>();
  if (_offerSkin) _offerSkin->Init(data);
}

void OfferOncePopup::OnSkipButton() {
  auto question = PopupManager::Open<ConfirmPopup>();
  if (!question) return;
  question->SetTitle(LocalizeKey::GetConfirmSkipOfferHeader());
  question->SetMessage(LocalizeKey::GetConfirmSkipOfferReview());
  auto skip = [self = Ref(this), question] {
    question->Close();
    if (auto action = self ? self->SkipAction : nullptr) action();
  };
  question->InitFree(skip, LocalizeKey::GetConfirmSkipOfferButton());
}
