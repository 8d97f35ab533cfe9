// An offer that the server has made to this player, together with its configuration.
#pragma once
#include "game/net/receive_data.h"

struct OfferInfo;

struct OfferData {
  Ptr<Offer> offer;         // from the server: the time, the items, and the amounts that depend on the player
  Ptr<OfferInfo> info;      // from the configuration: the goods and the look
  bool IsUpdate = false;    // the server has sent the offer again, so views must show its items again
  int32_t BuyCount = 0;     // how often the player has bought it; only counted for offers of events
  int32_t BuyCountMax = 1;  // how often he can buy it

  OfferData(Ptr<Offer> offer, Ptr<OfferInfo> info);
  explicit OfferData(const EventOffersItem& item);  // an offer of the current event
  // Makes an offer that nobody can buy. It only serves to show these items in the views of offers, for example
  // what a chest can contain.
  explicit OfferData(const List<Ptr<ItemData>>& items);

  // Returns whether the player has bought the offer as often as he can. Returns false for offers of the type
  // `trigger`, because their purchases aren't counted.
  bool IsBuy() const { return offer->OfferType() != OfferType::trigger && BuyCount >= BuyCountMax; }
  // Adds the items that the server has chosen to the goods in `info`.
  void SetInfoFromBuffer();
};
