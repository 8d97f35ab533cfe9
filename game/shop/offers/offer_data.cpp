#include "game/shop/offers/offer_data.h"

#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/string_extensions.h"

OfferData::OfferData(Ptr<Offer> offer, Ptr<OfferInfo> info) : offer(offer), info(info) {
  for (const auto& goods : info->GetGoodsData().infos) {
    auto itemInfo = std::dynamic_pointer_cast<OfferGoods::ItemInfo>(goods);
    if (!itemInfo) continue;
    auto item = offer->GetItemData(itemInfo->index);
    if (!item) continue;

    if (itemInfo->awardType == AwardType::gadget) item->InitGadget();
    else item->InitEquipment();
    item->bonuses.SetRandom();
  }
}

OfferData::OfferData(const EventOffersItem& item)
    : offer(make<Offer>()), info(make<OfferInfo>()), BuyCountMax(item.count) {
  int id = StringExtensions::ToInt(item.key);

  offer->off_type = nameOf(OfferType::events);
  offer->off_id = id;
  offer->HasTime = false;
  offer->SetItemsToBuffer(item.buffers);
  for (const auto& upgrade : item.buffers) {
    OfferUpgradeLevel level{.health = upgrade->health, .damage = upgrade->damage, .new_level = upgrade->new_level};
    if (upgrade->AwardType == AwardType::damage_level) offer->GetBuffer()->damage_level = {level};
    if (upgrade->AwardType == AwardType::health_level) offer->GetBuffer()->health_level = {level};
  }

  info->id = id;
  info->goods = item.goods;
  info->skin = "event_" + item.key;
  info->keyword = "OfferTitle.SpinEvent_" + item.key;
  info->Init();
  info->SetGoodsMiniEvent(item.goods);
  info->GetGoodsData().SetProfit(item.bestval_val);
  info->GetGoodsData().SetProfitType(item.bestval_key);
}

OfferData::OfferData(const List<Ptr<ItemData>>& items) : offer(make<Offer>()), info(make<OfferInfo>()) {
  offer->SetItemsToBuffer(items);
  info->AddItemToInfo(items);
}

void OfferData::SetInfoFromBuffer() {
  info = make<OfferInfo>(*info);  // a copy, because other offers may use the same configuration
  info->AddItemToInfo(offer->Items());
}
