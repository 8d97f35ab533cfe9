#include "engine/core/language.h"

#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

static icu::UnicodeString unicode(std::string_view text) {
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
}

Text upperCase(std::string_view text) {
  Text upper;
  return unicode(text).toUpper(icu::Locale::getEnglish()).toUTF8String(upper);
}

size_t letterCount(std::string_view text) { return static_cast<size_t>(unicode(text).countChar32()); }

bool isReadable(std::string_view text) {
  auto letters = unicode(text);
  for (int32_t i = 0; i < letters.length(); ++i)
    if (u_charType(letters.char32At(i)) == U_CONTROL_CHAR) return false;
  Text again;
  return letters.toUTF8String(again) == text;      // what is no UTF-8 has been replaced
}
