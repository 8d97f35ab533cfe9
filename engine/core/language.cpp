#include "engine/core/language.h"

#include <unicode/brkiter.h>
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

// Calls use(gaps) with what knows the gaps between the text's letters, or gives 0.
template <class Use>
static size_t withGaps(const Text& text, const Use& use) {
  UErrorCode error = U_ZERO_ERROR;
  static auto* gaps = icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), error);
  UText bytes = UTEXT_INITIALIZER;
  utext_openUTF8(&bytes, text.data(), static_cast<int64_t>(text.size()), &error);
  gaps->setText(&bytes, error);
  int32_t gap = U_SUCCESS(error) ? use(*gaps) : 0;
  utext_close(&bytes);
  return static_cast<size_t>(std::max(gap, 0));
}

size_t gapAfter(const Text& text, size_t place) {
  if (place >= text.size()) return text.size();
  return withGaps(text, [&](icu::BreakIterator& gaps) { return gaps.following(static_cast<int32_t>(place)); });
}

size_t gapBefore(const Text& text, size_t place) {
  if (place == 0) return 0;
  return withGaps(text, [&](icu::BreakIterator& gaps) { return gaps.preceding(static_cast<int32_t>(place)); });
}

size_t backspaceFrom(const Text& text, size_t place) {
  auto from = gapBefore(text, place);
  auto letter = unicode(std::string_view(text).substr(from, place - from));
  bool isEmoji = u_hasBinaryProperty(letter.char32At(0), UCHAR_EMOJI);
  if (isEmoji || letter.isEmpty()) return from;
  int32_t last = static_cast<int32_t>(place);
  U8_BACK_1(reinterpret_cast<const uint8_t*>(text.data()), 0, last);
  return static_cast<size_t>(last);
}

size_t letterCount(std::string_view text) { return static_cast<size_t>(unicode(text).countChar32()); }

bool isReadable(std::string_view text) {
  auto letters = unicode(text);
  for (int32_t i = 0; i < letters.length(); ++i)
    if (u_charType(letters.char32At(i)) == U_CONTROL_CHAR) return false;
  Text again;
  return letters.toUTF8String(again) == text;      // what is no UTF-8 has been replaced
}
