// Small helpers for texts, and for what the device can do.
#pragma once
#include "engine/core/color.h"

namespace Misc {
// ---- Texts and numbers ----

// Returns a number of bytes as text: 1536 becomes "1.5 KB".
Text SizeSuffix(int64_t value, int decimalPlaces = 1);

// Returns `percent` per cent of the value, rounded to a whole number: GetPercent(250, 10) gives 25.
float GetPercent(float value, float percent);

Text UppercaseFirst(std::string_view text);

// Reads a colour such as "#FFD800". A text that is no colour gives black.
Color HexToColor(std::string_view value, float alpha = 1);

// Returns a character that the player has typed into a text field, or 0 if the field must not accept it. Emoji and
// combining marks (accents without a letter) are not allowed.
char32_t OnValidateInput(char32_t addedChar);

// ---- The device ----

// Returns whether the screen is less than 1.8 times as wide as it is high. So the result is always true for a phone
// that is held upright.
bool isNarrowScreen();

// Reduces the resolution at which the game is drawn on large phone screens, so that it stays fast. A game in a
// window keeps the full resolution.
void SetScreenResolution();

// Copies "#" and the id to the clipboard. The first letter of this function's name is the Cyrillic "С", not a
// Latin "C".
void СopyIdToClipboard(const Text& id);

// Returns the hardware address of the first cable network that is connected, or an empty text.
Text getMacAddress();

// Frees the memory of all downloaded records that nothing uses any more.
void FreeMemory();
}  // namespace Misc
