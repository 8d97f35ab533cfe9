// The form with which the player declines an offer that is shown only once.
#pragma once
#include "engine/core/type.h"

struct SkipOfferPost {
  RECORD(SkipOfferPost);
  FIELD(off_type, Text);  // the name of an OfferType
  FIELD(off_id, int32_t) = -1;
};
