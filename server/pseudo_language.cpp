#include "server/file_service.h"

namespace {
struct Accent {
  char plain;
  const char* accented;
};
constexpr Accent accents[] = {{'a', "á"}, {'e', "ë"}, {'i', "ï"}, {'o', "ö"}, {'u', "ŭ"}, {'c', "ç"}, {'n', "ñ"},
                              {'v', "ṽ"}, {'A', "Å"}, {'E', "É"}, {'I', "Î"}, {'O', "Ø"}, {'U', "Ü"}};
constexpr std::string_view vowels = "aeiou";
constexpr std::string_view russian = " Щука", arabic = " ميناء";
constexpr size_t longText = 12;

// What the game fills in or reads as a mark stays as it is: {0}, <color=…>.
size_t markLength(std::string_view text) {
  char closing = text[0] == '{' ? '}' : text[0] == '<' ? '>' : '\0';
  auto end = closing ? text.find(closing) : text.npos;
  return end == text.npos ? 0 : end + 1;
}
}  // namespace

Text pseudoLocalized(std::string_view english) {
  Text text;
  for (size_t i = 0; i < english.size();) {
    if (auto length = markLength(english.substr(i))) {
      text += english.substr(i, length);
      i += length;
      continue;
    }
    char letter = english[i++];
    const auto* accent =
        std::find_if(std::begin(accents), std::end(accents), [&](const Accent& each) { return each.plain == letter; });
    if (accent == std::end(accents)) text += letter;
    else text += accent->accented;
    bool goesOn = i < english.size() && std::isalpha(static_cast<unsigned char>(english[i]));
    if (goesOn && vowels.contains(letter) && !vowels.contains(english[i])) text += letter;
  }
  // Now and then a word that needs another font, and one that runs the other way.
  if (english.size() > longText) text += contentHash(english) % 2 ? russian : arabic;
  return text;
}
