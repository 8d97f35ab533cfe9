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

// Returns the letter with an accent. Most consonants have none, and stay as they are.
Text accented(char letter) {
  const auto* accent = std::ranges::find(accents, letter, &Accent::plain);
  return accent == std::end(accents) ? Text(1, letter) : accent->accented;
}

bool isLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)); }
bool isSmallVowel(char c) { return smallVowels.contains(c); }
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

    char letter = english[i];
    text += accented(letter);
    ++i;

    // Double the vowels before consonants, to test whether the screens have room for languages with longer words.
    char next = i < english.size() ? english[i] : '\0';
    bool isBeforeConsonant = isLetter(next) && !isSmallVowel(next);
    if (isSmallVowel(letter) && isBeforeConsonant) text += letter;
  }

  // Add a Russian or Arabic word to long texts, to test other fonts and writing from right to left.
  if (english.size() > longTextSize) text += contentHash(english) % 2 ? russian : arabic;
  return text;
}
