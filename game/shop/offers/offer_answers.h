// The form with which the player declines an offer of the kind "once"; see offer_controller.h.
#pragma once
#include "engine/core/type.h"

struct SkipOfferPost {
  RECORD(SkipOfferPost);
  FIELD(off_type, Text);  // the name of an OfferType
  FIELD(off_id, int32_t) = -1;
};
