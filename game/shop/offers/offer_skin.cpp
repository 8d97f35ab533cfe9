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

// Shows the offer: its goods, how they compare with the player's own items, and how much he saves.
Task<> OfferSkin::Fill(Ptr<OfferData> data) {
  _offerData = data;
  ShowShortListOfGoods();

  InitFighterImages();
  co_await ShowGoods(data);
  if (!isAlive()) co_return;

  data->IsUpdate = false;  // ShowGoods() has shown the newest items, so no update is needed
  ShowComparisonUnlessBought();
  ShowDiscountsAndPreviews(*data);
}

void OfferSkin::ShowShortListOfGoods() {
  if (_setterResource) _setterResource->InitGoodsMini(_offerData->info, _offerData->offer);
}

// Initialises the CameraImages, which show fighters. The OfferSets use these images to show skins and items.
void OfferSkin::InitFighterImages() {
  for (const auto& image : object().all<CameraImage>(/*alsoHidden=*/true)) image->Init();
}

// Fills the views that copy their amounts, pictures and items from the OfferSets.
void OfferSkin::ShowDiscountsAndPreviews(const OfferData& data) {
  const auto& goods = data.info->GetGoodsData();
  for (const auto& pad : object().all<DiscountPad>(/*alsoHidden=*/true)) pad->Init(goods);
  for (const auto& preview : object().all<OfferPreviewSlot>(/*alsoHidden=*/true)) preview->Init();
  for (const auto& set : AllSets()) set->InitCharacters();
}

// Shows the goods of the offer.
Task<> OfferSkin::ShowGoods(Ptr<OfferData> data) {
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
  ShowShortListOfGoods();
}

// Updates the sets when the server has sent the offer again, or when the player may have bought it.
Task<> OfferSkin::UpdateSets(Ptr<OfferData> data) {
  bool mayHaveNewItems = data->IsUpdate;
  if (mayHaveNewItems) co_await ShowNewItems(data);
  if (isAlive()) ShowComparisonUnlessBought();
}

Task<> OfferSkin::ShowNewItems(Ptr<OfferData> data) {
  if (_offerSets.empty()) co_return;

  const auto& offeredItems = _offerSets.front();
  co_await offeredItems->InitTask(data, /*isUpgraded=*/false);
  data->IsUpdate = false;
}

// Shows how the offered items compare with the player's own. If he has bought the offer, hides this comparison.
void OfferSkin::ShowComparisonUnlessBought() {
  bool isBought = _offerData->IsBuy();
  for (const auto& set : AllSets()) set->SetComplete(isBought);
}
