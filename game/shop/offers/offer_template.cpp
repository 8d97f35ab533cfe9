#include "game/shop/offers/offer_template.h"

DESCRIBE_COMPONENT(OfferTemplate);
