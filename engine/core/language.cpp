#include "engine/core/language.h"

#include <unicode/brkiter.h>
#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace {
icu::UnicodeString unicode(std::string_view text) {
  return icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
}

// Finds where the characters of a text begin and end. Positions are in bytes. If the text
// can't be read, every position is 0.
class CharacterBoundaries {
 public:
  explicit CharacterBoundaries(const Text& text) {
    UErrorCode error = U_ZERO_ERROR;
    utext_openUTF8(&text_, text.data(), static_cast<int64_t>(text.size()), &error);
    iterator().setText(&text_, error);
    isReadable_ = U_SUCCESS(error);
  }
  CharacterBoundaries(const CharacterBoundaries&) = delete;
  ~CharacterBoundaries() { utext_close(&text_); }

  size_t after(size_t place) const {
    if (!isReadable_) return 0;
    return positionOf(iterator().following(static_cast<int32_t>(place)));
  }
  size_t before(size_t place) const {
    if (!isReadable_) return 0;
    return positionOf(iterator().preceding(static_cast<int32_t>(place)));
  }

 private:
  // Making an iterator is slow, so all texts share one.
  static icu::BreakIterator& iterator() {
    static auto* iterator = [] {
      UErrorCode error = U_ZERO_ERROR;
      return icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), error);
    }();
    return *iterator;
  }
  // The iterator returns a negative number if there is no further boundary.
  static size_t positionOf(int32_t boundary) { return static_cast<size_t>(std::max(boundary, 0)); }

  UText text_ = UTEXT_INITIALIZER;
  bool isReadable_ = false;
};

// Returns where the last code point before `place` begins.
size_t codePointStartBefore(const Text& text, size_t place) {
  auto start = static_cast<int32_t>(place);
  U8_BACK_1(reinterpret_cast<const uint8_t*>(text.data()), 0, start);  // moves `start` back
  return static_cast<size_t>(start);
}
}  // namespace

Text upperCase(std::string_view text) {
  Text upper;
  return unicode(text).toUpper(icu::Locale::getEnglish()).toUTF8String(upper);
}

size_t characterEndAfter(const Text& text, size_t place) {
  if (place >= text.size()) return text.size();
  return CharacterBoundaries(text).after(place);
}

size_t characterStartBefore(const Text& text, size_t place) {
  if (place == 0) return 0;
  return CharacterBoundaries(text).before(place);
}

// Returns the start of what the backspace key deletes; its end is the cursor. What the player sees as one character
// can consist of several code points: an emoji with its skin colour, or a letter with its accent.
size_t backspaceStart(const Text& text, size_t cursor) {
  size_t characterStart = characterStartBefore(text, cursor);
  auto character = unicode(std::string_view(text).substr(characterStart, cursor - characterStart));
  if (character.isEmpty()) return characterStart;

  // An emoji is deleted as a whole. Otherwise one code point is deleted, so that a letter stays without its accent.
  bool isEmoji = u_hasBinaryProperty(character.char32At(0), UCHAR_EMOJI);
  return isEmoji ? characterStart : codePointStartBefore(text, cursor);
}

size_t letterCount(std::string_view text) { return static_cast<size_t>(unicode(text).countChar32()); }

// Returns whether a text that a player has typed is valid UTF-8 without control characters. Line breaks and tabs are
// control characters, too.
bool isReadable(std::string_view text) {
  auto letters = unicode(text);
  for (int32_t i = 0; i < letters.length(); ++i)
    if (u_charType(letters.char32At(i)) == U_CONTROL_CHAR) return false;

  // unicode() replaces bytes that aren't valid UTF-8. So an invalid text is no longer the same when
  // it is converted back to UTF-8.
  Text convertedBack;
  letters.toUTF8String(convertedBack);
  return convertedBack == text;
}
