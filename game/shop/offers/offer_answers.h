// The client sends this form when the player declines an offer of the kind "once". offer_controller.h explains
// the kinds.
#pragma once
#include "engine/core/type.h"

struct SkipOfferPost {
  RECORD(SkipOfferPost);
  FIELD(off_type, Text);  // the name of an OfferType
  FIELD(off_id, int32_t) = -1;
};
