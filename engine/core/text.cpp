#include "engine/core/text.h"

std::string_view trimmed(std::string_view text) {
  constexpr const char* blanks = " \t\r\n";
  auto start = text.find_first_not_of(blanks);
  return start == text.npos ? "" : text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

Text lowered(std::string_view text) {
  Text result(text);
  for (auto& letter : result)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return result;
}

std::string_view lastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

std::string_view takePart(std::string_view& text, char separator) {
  auto part = text.substr(0, text.find(separator));
  text.remove_prefix(std::min(part.size() + 1, text.size()));
  return part;
}
