// An offer made to this player, with its configuration.
#pragma once
#include "game/net/receive_data.h"

struct OfferInfo;

// LATER: the offers add how often it was bought, and how it is made.
struct OfferData {
  Ptr<Offer> offer;
  Ptr<OfferInfo> info;
};
