/*
 * Ties a slot to one offer: a tap passes on the offer's id and type, and the end of its timer
 * calls Deinit().
 */
#include "game/shop/offers/offer_slot.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/assets/icon_setting.h"
#include "game/core/call.h"
#include "game/hero/items/item_controller.h"
#include "game/shop/offers/offer_data.h"
#include "game/shop/offers/offer_template.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(OfferSlot);

int OfferSlot::OfferId() const { return _offerData ? _offerData->offer->off_id : -1; }

void OfferSlot::Init(const Ptr<OfferData>& offerData, const ClickAction& click) {
  _offerData = offerData;
  const auto& offer = offerData->offer;
  SelectAction.set([offer, click](Ref<ISlot>) { CallIfSet(click, offer->off_id, offer->off_type); });

  auto icon = IconSetting::Icons().offerIcon.GetPageIcon(offerData->info->icon);
  showSprite(_iconImage, icon);

  auto firstItem = offer->GetItemData(0);
  // The icon from the offer's settings comes first; the item at index 0 is only a fallback.
  bool showsItem = !icon && firstItem;
  if (showsItem) run(ShowItemIcon(firstItem));

  _timerItem->SetEndTimeAction([this] { Deinit(); });
  _timerItem->Init(offer->GetExpTime());
}

Task<> OfferSlot::ShowItemIcon(Ptr<::ItemData> item) {
  auto icon = co_await ItemController::ItemIcon(item, item->AwardType);
  // The slot can be removed during the wait, for example by its timer.
  if (isAlive()) showSprite(_iconImage, icon);
}
