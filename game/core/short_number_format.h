// Writes a number with three digits and a suffix. The numbers that the player sees are written by BigDigitFormat.
#pragma once
#include "engine/core/base.h"

namespace GameHelper {
Text ShortNumberFormat(float value);  // 1234 becomes "1.23K"
// Returns the suffixes for thousands, millions and so on: "", "K", "M" …
const List<Text>& ShortsArray();
}  // namespace GameHelper
