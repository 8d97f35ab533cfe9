// What the advertisement service reports about one advertisement.
#pragma once
#include "engine/core/base.h"

struct AdInfo {
  Text unit;                                 // "rewarded" or "interstitial"
  Text format;                               // "REWARDED" or "INTER"
  Text network, networkPlacement;            // who delivered the advertisement
  Text placement;                            // where in the game it was shown
  Text creative;                             // the id of the picture or film that was shown
  double revenue = 0;                        // US dollars

  Text text() const { return format + " " + unit + " of " + network; }
};
