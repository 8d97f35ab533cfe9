#include "game/shop/offers/offer_data.h"

#include "game/config/files/offer_trigger_setting_data.h"
#include "game/core/string_extensions.h"

namespace {
// Replaces the name of each bonus by "random", so that the player only sees how many bonuses the offered item has.
void HideBonuses(ItemData& item) { item.bonuses.SetRandom(); }

// Copies upgrades of the hero's damage and health from the list of items to the fields of the buffer where the
// views look for them.
void TakeUpgrades(const List<Ptr<ItemData>>& items, OfferBuffer& buffer) {
  for (const auto& item : items) {
    OfferUpgradeLevel level{.health = item->health, .damage = item->damage, .new_level = item->new_level};
    if (item->AwardType == AwardType::damage_level) buffer.damage_level = {level};
    if (item->AwardType == AwardType::health_level) buffer.health_level = {level};
  }
}
}  // namespace

// Prepares the offered gadgets and equipment, so that they can be shown.
OfferData::OfferData(Ptr<Offer> offer, Ptr<OfferInfo> info) : offer(offer), info(info) {
  for (const auto& goods : info->GetGoodsData().infos) {
    auto itemInfo = std::dynamic_pointer_cast<OfferGoods::ItemInfo>(goods);  // null for other goods, such as coins
    auto item = itemInfo ? offer->GetItemData(itemInfo->index) : nullptr;
    if (!item) continue;

    if (itemInfo->awardType == AwardType::gadget) item->InitGadget();
    else item->InitEquipment();
    HideBonuses(*item);  // the player learns only after the purchase which bonuses the item has
  }
}

// Creates an offer of an event. The configuration doesn't contain such offers, so `info` is filled with what the
// server has sent as `item`.
OfferData::OfferData(const EventOffersItem& item)
    : offer(make<Offer>()), info(make<OfferInfo>()), BuyCountMax(item.count) {
  int id = StringExtensions::ToInt(item.key);

  offer->off_type = nameOf(OfferType::events);
  offer->off_id = id;
  offer->HasTime = false;
  offer->SetItemsToBuffer(item.buffers);
  TakeUpgrades(item.buffers, *offer->GetBuffer());

  info->id = id;
  info->goods = item.goods;
  info->skin = "event_" + item.key;
  info->keyword = "OfferTitle.SpinEvent_" + item.key;
  info->Init();                         // reads all goods
  info->SetGoodsMiniEvent(item.goods);  // reads the short list of goods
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
