// The player waves away an offer that comes only once.
#pragma once
#include "engine/core/type.h"

struct SkipOfferPost {
  RECORD(SkipOfferPost);
  FIELD(off_type, Text);                   // an OfferType name
  FIELD(off_id, int32_t) = -1;
};
