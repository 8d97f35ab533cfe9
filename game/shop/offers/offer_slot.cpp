#include "game/shop/offers/offer_slot.h"

DESCRIBE_COMPONENT(OfferSlot);
