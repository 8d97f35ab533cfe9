/*
 * Holds the DESCRIBE entry for the SkipOfferPost record and its fields.
 */
#include "game/shop/offers/offer_answers.h"

DESCRIBE(SkipOfferPost);
