// An offer made to this player, with its configuration.
#pragma once
#include "game/net/receive_data.h"

struct OfferInfo;

struct OfferData {
  Ptr<Offer> offer;
  Ptr<OfferInfo> info;
  bool IsUpdate = false;                   // it has taken the place of an older copy, which views may still show
  int32_t BuyCount = 0, BuyCountMax = 1;   // of an event's offer

  OfferData(Ptr<Offer> offer, Ptr<OfferInfo> info);
  explicit OfferData(const EventOffersItem& item);
  // These items as the goods of an offer: what a chest may hold.
  explicit OfferData(const List<Ptr<ItemData>>& items);

  bool IsBuy() const { return offer->OfferType() != OfferType::trigger && BuyCount >= BuyCountMax; }
  // The items that the server has chosen become goods, too: of this offer alone, the configuration stays as it is.
  void SetInfoFromBuffer();
};
