// Converts the production of a mine from coins per second, as the server sends it, to whole coins per hour.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/time_units.h"

// Returns the whole coins per hour. The server's number has few digits: for 12 coins per hour it sends 0.00333333
// per second, which would make 11.999988. So the result is rounded to six digits before its fraction is removed.
inline Decimal CoinsPerHour(double perSecond) {
  constexpr int exactPlaces = 6;
  Decimal coins = Decimal(perSecond) * secondsOfHour;
  return coins.rounded(exactPlaces).truncated();
}
