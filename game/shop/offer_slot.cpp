/*
 * Holds the DESCRIBE_COMPONENT entry of OfferSlot, outside its header.
 */
#include "game/shop/offer_slot.h"

DESCRIBE_COMPONENT(OfferSlot);
