#include "server/file_service.h"

namespace {
struct Accent {
  char plain;
  const char* accented;
};
constexpr Accent accents[] = {{'a', "á"}, {'e', "ë"}, {'i', "ï"}, {'o', "ö"}, {'u', "ŭ"}, {'c', "ç"}, {'n', "ñ"},
                              {'v', "ṽ"}, {'A', "Å"}, {'E', "É"}, {'I', "Î"}, {'O', "Ø"}, {'U', "Ü"}};
constexpr std::string_view smallVowels = "aeiou";
constexpr std::string_view russian = " Щука", arabic = " ميناء";
constexpr size_t longTextSize = 12;        // letters

// If the text begins with a placeholder such as "{0}" or a tag such as "<color=#ffd800>", returns its length.
// Otherwise returns 0.
size_t placeholderLength(std::string_view text) {
  char closing = '\0';
  if (text[0] == '{') closing = '}';
  if (text[0] == '<') closing = '>';
  if (!closing) return 0;

  auto end = text.find(closing);
  return end == text.npos ? 0 : end + 1;
}

// Adds the letter to the text, with an accent if possible. A small vowel before a consonant is doubled, which
// makes the word longer. `next` is the letter that follows, or 0 at the end.
void appendLetter(Text& text, char letter, char next) {
  const auto* accent = std::ranges::find(accents, letter, &Accent::plain);
  if (accent == std::end(accents)) text += letter;
  else text += accent->accented;

  bool isBeforeConsonant = std::isalpha(static_cast<unsigned char>(next)) && !smallVowels.contains(next);
  if (smallVowels.contains(letter) && isBeforeConsonant) text += letter;
}
}  // namespace

// Translates a text into the test language: "Open {0}" becomes "Øpëeñ {0}". Placeholders and tags don't change.
Text pseudoLocalized(std::string_view english) {
  Text text;
  size_t i = 0;
  while (i < english.size()) {
    auto length = placeholderLength(english.substr(i));
    if (length > 0) {
      text += english.substr(i, length);
      i += length;
      continue;
    }

    char next = i + 1 < english.size() ? english[i + 1] : '\0';
    appendLetter(text, english[i], next);
    ++i;
  }

  // Adds a Russian or Arabic word to long texts, to test other fonts and writing from right to left.
  if (english.size() > longTextSize) text += contentHash(english) % 2 ? russian : arabic;
  return text;
}
