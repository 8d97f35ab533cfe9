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

  // The images of fighters must be initialised before FillSets() shows the skins of the offer in them.
  for (const auto& image : object().all<CameraImage>(/*alsoHidden=*/true)) image->Init();
  co_await FillSets(data);
  if (!isAlive()) co_return;

  data->IsUpdate = false;  // the sets show the newest items now
  UpdateComparison();

  for (const auto& pad : object().all<DiscountPad>(/*alsoHidden=*/true)) pad->Init(data->info->GetGoodsData());
  for (const auto& preview : object().all<OfferPreviewSlot>(/*alsoHidden=*/true)) preview->Init();
  for (const auto& set : AllSets()) set->InitCharacters();  // show the hero with the items that FillSets() has loaded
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

// Updates the views when the offer may contain other items than before, or when the player may have bought it.
Task<> OfferSkin::UpdateSets(Ptr<OfferData> data) {
  bool mayHaveNewItems = data->IsUpdate;  // the server has sent the offer again
  if (mayHaveNewItems && !_offerSets.empty()) {
    // Each template has only one set for the offered items. `_upgradedOfferSet` shows the player's own.
    co_await _offerSets.front()->InitTask(data, /*isUpgraded=*/false);
    data->IsUpdate = false;
    if (!isAlive()) co_return;
  }
  UpdateComparison();
}

// Compares the offered items with the player's own. If he has bought the offer, hides this comparison.
void OfferSkin::UpdateComparison() {
  bool isBought = _offerData->IsBuy();
  for (const auto& set : AllSets()) set->SetComplete(isBought);
}
