// How numbers and texts are shown to the player, and small questions to the device.
#pragma once
#include "engine/core/color.h"
#include "engine/core/decimal.h"

// Amounts in short: from 10,000 on with a suffix for every three digits, "12.35K".
namespace BigDigitFormat {
// Whether "12.00K" keeps its zeros.
enum class Zeros { dropped, kept };
Text Get(const Decimal& value, Zeros zeros = Zeros::dropped);
Text GetPercent(const Decimal& value);           // a whole number with its sign
Text GetRound(const Decimal& value);             // a whole number, with a suffix from 1,000 on: "2K"
Text GetFloat(const Decimal& value);             // a small fraction with one decimal: "2.0"
// To so many decimals, halves to the even neighbour, in single precision.
float Round(float value, int decimals);
}  // namespace BigDigitFormat

namespace Misc {
// "1.5 KB"
Text SizeSuffix(int64_t value, int decimalPlaces = 1);
float GetPercent(float value, float percent);    // so many hundredths of it, as a whole number
Text UppercaseFirst(std::string_view text);
Color HexToColor(std::string_view value, float alpha = 1);         // black for what is no colour
// A filter for typing: the letter, or 0 for emoji and marks.
char32_t OnValidateInput(char32_t addedChar);
void СopyIdToClipboard(const Text& id);          // its first letter is Cyrillic

bool isNarrowScreen();
// On a phone: large screens are drawn with fewer pixels, which are scaled up. A window on a desk is drawn as it is.
void SetScreenResolution();
// Of the first cable network that is up; empty when there is none.
Text getMacAddress();
// Lets go of downloaded records that nobody holds.
void FreeMemory();
}  // namespace Misc
