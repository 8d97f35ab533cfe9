#include "engine/core/language.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

static icu::UnicodeString unicode(std::string_view text) {
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
}

Text upperCase(std::string_view text) {
  Text upper;
  return unicode(text).toUpper(icu::Locale::getEnglish()).toUTF8String(upper);
}

size_t letterCount(std::string_view text) { return static_cast<size_t>(unicode(text).countChar32()); }
