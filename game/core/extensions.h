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

// The size at which a screen of so many pixels is drawn: large ones are drawn smaller and scaled up.
struct Resolution {
  int width, height;
};
Resolution RenderResolution(Resolution native);
}  // namespace Misc
