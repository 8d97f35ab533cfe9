#include "game/shop/offers/offer_skin.h"

#include "engine/ui/ref_helpers.h"
#include "game/board/fighters/camera_image.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_pads.h"
#include "game/shop/offers/offer_set.h"
#include "game/ui/slots/setter_resource_slot.h"
#include "game/ui/slots/slot.h"

DESCRIBE_COMPONENT(OfferPreviewSlot);
DESCRIBE_COMPONENT(OfferSkin);

void OfferPreviewSlot::Init() {
  if (_slotPreview->Icon()) showSprite(_previewImage, _slotPreview->Icon()->sprite());
}

int OfferSkin::Id() const { return _offerData ? _offerData->info->id : -1; }

Task<> OfferSkin::Fill(Ptr<OfferData> data) {
  _offerData = data;
  for (const auto& picture : object().all<CameraImage>(true)) picture->Init();
  if (_setterResource) _setterResource->InitGoodsMini(data->info, data->offer);
  auto sets = _offerSets;
  if (_upgradedOfferSet) sets.push_back(_upgradedOfferSet);
  for (const auto& set : sets) {
    co_await set->InitTask(data, set == _upgradedOfferSet);
    if (!isAlive()) co_return;
  }
  run(UpdateSets(data));
  for (const auto& pad : object().all<DiscountPad>(true)) pad->Init(data->info->GetGoodsData());
  for (const auto& preview : object().all<OfferPreviewSlot>(true)) preview->Init();
  for (const auto& set : sets) set->InitCharacters();
}

void OfferSkin::UpdateData(const Ptr<OfferData>& data) {
  _offerData = data;
  run(UpdateSets(data));
  if (_setterResource) _setterResource->InitGoodsMini(data->info, data->offer);
}

// A newer copy fills the first set anew.
Task<> OfferSkin::UpdateSets(Ptr<OfferData> data) {
  if (data->IsUpdate && !_offerSets.empty()) {
    co_await _offerSets.front()->InitTask(data, false);
    data->IsUpdate = false;
    if (!isAlive()) co_return;
  }
  for (const auto& set : _offerSets) set->SetComplete(_offerData->IsBuy());
  if (_upgradedOfferSet) _upgradedOfferSet->SetComplete(_offerData->IsBuy());
}
