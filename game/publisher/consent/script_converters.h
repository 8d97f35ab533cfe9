// Texts for screens and fonts that can't order or shape a script by themselves. Our own labels can, and must not be
// given these.
#pragma once
#include "engine/core/base.h"

namespace TextRtlConverter {
Text SwitchRTL(std::string_view text);           // its characters from the last to the first
}

namespace ArabicShaper {
// Joined forms as they are seen from left to right, without vowel marks, with Arabic digits.
Text Shape(std::string_view text);
// The same as a few short lines, broken around the company's name.
Text ShapeInLines(std::string_view text, std::string_view companyName);
}  // namespace ArabicShaper

namespace UnicodeToKruti {
// Devanagari for a font of the typewriter's encoding.
Text Convert(std::string_view text);
}  // namespace UnicodeToKruti
