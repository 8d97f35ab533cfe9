// What the advertisement service says of one advertisement.
#pragma once
#include "engine/core/base.h"

struct AdInfo {
  Text unit, format, network, networkPlacement, placement, creative;
  double revenue = 0;                        // US dollars

  Text text() const { return format + " " + unit + " of " + network; }
};
