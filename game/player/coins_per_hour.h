// What a mine grinds in an hour, in whole coins, so that what an upgrade promises is what the next level shows. The
// server tells its coins a second, a fraction that ends somewhere behind the point: 0.00333… is twelve an hour all the
// same, not eleven.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/time_units.h"

inline Decimal CoinsPerHour(double perSecond) {
  constexpr int exactPlaces = 6;
  return (Decimal(perSecond) * secondsOfHour).rounded(exactPlaces).truncated();
}
