// Converts texts for screens and fonts that can't display Arabic, Hebrew or Hindi correctly. Don't use this for
// our own labels. They display these languages without help, and a converted text would be wrong there.
#pragma once
#include "engine/core/base.h"

namespace TextRtlConverter {
// Returns the characters in the opposite order.
Text SwitchRTL(std::string_view text);
}  // namespace TextRtlConverter

namespace ArabicShaper {
// Returns an Arabic text for a screen that draws all letters separately and from left to right. The letters are
// in the order in which they are seen, and have the forms that join them to their neighbours. Vowel marks are
// removed, and the digits 0 to 9 become those of the Arabic script (٠ to ٩).
Text Shape(std::string_view text);

// Shapes the description in the consent window, and splits it into short lines.
Text ShapeInLines(std::string_view text, std::string_view companyName);
}  // namespace ArabicShaper

namespace UnicodeToKruti {
// Converts a Hindi text for fonts in the old Kruti encoding. These fonts draw Hindi letters in place of Latin
// ones: "d" is drawn as "क".
Text Convert(std::string_view text);
}  // namespace UnicodeToKruti
