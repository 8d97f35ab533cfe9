// How numbers are shown to the player.
#pragma once
#include "engine/core/decimal.h"

// Amounts in short: from 10,000 on with a suffix for every three digits, "12.35K".
namespace BigDigitFormat {
// `isRound`: without trailing zeros.
Text Get(const Decimal& value, bool isRound = true);
// A whole number with its sign.
Text GetPercent(const Decimal& value);
}  // namespace BigDigitFormat

namespace Misc {
// "1.5 KB"
Text SizeSuffix(int64_t value, int decimalPlaces = 1);

// On a phone: large screens are drawn with fewer pixels, which are scaled up. A window on a desk is drawn as it is.
void SetScreenResolution();
}  // namespace Misc
