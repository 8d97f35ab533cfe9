#include "engine/core/language.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>

Text upperCase(std::string_view text) {
  Text upper;
  auto piece = icu::StringPiece(text.data(), static_cast<int32_t>(text.size()));
  return icu::UnicodeString::fromUTF8(piece).toUpper(icu::Locale::getEnglish()).toUTF8String(upper);
}
