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
  auto icon = _slotPreview->Icon();
  if (icon) showSprite(_previewImage, icon->sprite());
}

int OfferSkin::Id() const { return _offerData ? _offerData->info->id : -1; }

// Fills the views that the template of this offer contains.
Task<> OfferSkin::Fill(Ptr<OfferData> data) {
  _offerData = data;
  if (_setterResource) _setterResource->InitGoodsMini(data->info, data->offer);  // the short list of the goods

  // The images of fighters must be initialised before FillSets() puts fighters into them.
  for (const auto& image : object().all<CameraImage>(/*alsoHidden=*/true)) image->Init();
  co_await FillSets(data);
  if (!isAlive()) co_return;

  // Adds how the offered items compare with the player's own. The views below don't need the comparison, so they
  // don't wait for it.
  run(UpdateSets(data));

  for (const auto& pad : object().all<DiscountPad>(/*alsoHidden=*/true)) pad->Init(data->info->GetGoodsData());
  for (const auto& preview : object().all<OfferPreviewSlot>(/*alsoHidden=*/true)) preview->Init();
  for (const auto& set : AllSets()) set->InitCharacters();
}

// Shows the goods of the offer.
Task<> OfferSkin::FillSets(Ptr<OfferData> data) {
  for (const auto& set : AllSets()) {
    bool isUpgraded = set == _upgradedOfferSet;
    co_await set->InitTask(data, isUpgraded);
    if (!isAlive()) co_return;
  }
}

List<Ref<OfferSet>> OfferSkin::AllSets() const {
  auto sets = _offerSets;
  if (_upgradedOfferSet) sets.push_back(_upgradedOfferSet);
  return sets;
}

void OfferSkin::UpdateData(const Ptr<OfferData>& data) {
  _offerData = data;
  run(UpdateSets(data));
  if (_setterResource) _setterResource->InitGoodsMini(data->info, data->offer);
}

// Shows how the offered items compare with those of the player, or that he has bought the offer.
Task<> OfferSkin::UpdateSets(Ptr<OfferData> data) {
  // If the server has sent the offer again, it may contain other items. The first OfferSet shows all items, so
  // only this view is filled again.
  if (data->IsUpdate && !_offerSets.empty()) {
    co_await _offerSets.front()->InitTask(data, /*isUpgraded=*/false);
    data->IsUpdate = false;
    if (!isAlive()) co_return;
  }

  bool isBought = _offerData->IsBuy();
  for (const auto& set : AllSets()) set->SetComplete(isBought);
}
