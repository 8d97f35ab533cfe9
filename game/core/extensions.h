// Formats numbers and texts for the player, and answers small questions about the device.
#pragma once
#include "engine/core/color.h"
#include "engine/core/decimal.h"

namespace BigDigitFormat {
enum class Zeros { dropped, kept };      // 12,000 becomes "12K" or "12.00K"

// Returns an amount in its short form: 12,345 becomes "12.35K". Amounts below 10,000 aren't shortened, and
// `zeros` doesn't matter for them: 9999 becomes "9999".
Text Get(const Decimal& value, Zeros zeros = Zeros::dropped);

// Returns the whole part of the number with its sign. The caller adds the "%".
Text GetPercent(const Decimal& value);

// Returns an amount without decimals. From 1,000 on it has a suffix: 1,990 becomes "2K".
Text GetRound(const Decimal& value);

// Returns a number with one decimal: "2.5". Whole numbers and numbers from 1,000 on
// are written as Get() writes them.
Text GetFloat(const Decimal& value);

// Rounds a number: Round(2.346, 2) gives 2.35. A half is rounded to the even neighbour: Round(2.5, 0) gives 2.
float Round(float value, int decimals);
}  // namespace BigDigitFormat

namespace Misc {
// Returns a number of bytes as text: "1.5 KB".
Text SizeSuffix(int64_t value, int decimalPlaces = 1);

// Returns `percent` per cent of the value, rounded to a whole number.
float GetPercent(float value, float percent);

Text UppercaseFirst(std::string_view text);

// Reads a colour such as "#FFD800". A text that is no colour gives black.
Color HexToColor(std::string_view value, float alpha = 1);

// Filters what the player types. Returns the character, or 0 if it is not allowed (emoji, combining marks).
char32_t OnValidateInput(char32_t addedChar);

// The first letter of this name is Cyrillic.
void СopyIdToClipboard(const Text& id);

bool isNarrowScreen();

// Reduces the resolution at which the game is drawn on large phone screens, so that it stays fast. A game in a
// window keeps the full resolution.
void SetScreenResolution();

// Returns the hardware address of the first cable network that is connected, or an empty text.
Text getMacAddress();

// Frees the memory of all downloaded records that nothing uses any more.
void FreeMemory();
}  // namespace Misc
