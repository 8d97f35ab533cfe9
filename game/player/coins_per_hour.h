// Converts the production of a mine from coins per second, as the server sends it, to whole coins per hour.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/time_units.h"

// The server cuts its number off after some digits. For 12 coins per hour it sends 0.00333333, which makes 11.999988.
// Therefore the result is rounded a little before its fraction is cut off.
inline Decimal CoinsPerHour(double perSecond) {
  constexpr int exactPlaces = 6;
  Decimal coins = Decimal(perSecond) * secondsOfHour;
  return coins.rounded(exactPlaces).truncated();
}
