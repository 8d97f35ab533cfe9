#include "engine/core/language.h"

#include <cstdlib>

#include <unicode/locid.h>
#include <unicode/unistr.h>

Text upperCase(std::string_view text) {
  Text upper;
  icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size()))).toUpper(icu::Locale::getEnglish()).toUTF8String(upper);
  return upper;
}

Text systemLanguage() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* locale = std::getenv(name);
    if (!locale || !*locale) continue;
    std::string_view code(locale);
    if (code == "C" || code == "POSIX" || code.starts_with("C.")) return "";
    icu::UnicodeString language;
    icu::Locale(locale).getDisplayLanguage(icu::Locale::getEnglish(), language);
    Text english;
    return language.toUTF8String(english);
  }
  return "";
}
