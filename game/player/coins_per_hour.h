// Converts the production of a mine from coins per second, as the server sends it, to whole coins per hour.
#pragma once
#include "engine/core/decimal.h"
#include "game/core/time_units.h"

// Returns the whole coins per hour. The number of coins per second is seldom exact: 12 coins per hour are
// 0.00333333333333333 per second, which makes 11.99999999999999 per hour. So the result is rounded to six decimal
// places before its fraction is removed.
inline Decimal CoinsPerHour(double perSecond) {
  constexpr int decimalPlaces = 6;
  Decimal coins = Decimal(perSecond) * secondsOfHour;
  return coins.rounded(decimalPlaces).truncated();
}
