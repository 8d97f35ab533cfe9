// Converts texts for screens and fonts that can't display Arabic, Hebrew or Hindi correctly. Don't use this for our
// own labels. They display these languages without help, and a converted text would be wrong there.
#pragma once
#include "engine/core/base.h"

namespace TextRtlConverter {
// Returns the characters in the opposite order.
Text SwitchRTL(std::string_view text);
}  // namespace TextRtlConverter

namespace ArabicShaper {
// Returns an Arabic text in the order in which it is seen, from left to right. The letters are replaced by the forms
// that join them to their neighbours. Vowel marks are removed, and digits become Arabic ones.
Text Shape(std::string_view text);

// The same for the description in the consent window. It is split into short lines, for
// example at the company's name.
Text ShapeInLines(std::string_view text, std::string_view companyName);
}  // namespace ArabicShaper

namespace UnicodeToKruti {
// Converts a Hindi text for fonts in the old Kruti encoding. They have the Hindi glyphs in
// the places of Latin letters.
Text Convert(std::string_view text);
}  // namespace UnicodeToKruti
