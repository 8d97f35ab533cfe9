/*
 * Cuts and lowers short texts; lowered() returns a copy, while the others copy nothing, so the
 * caller's characters must outlive their results.
 */
#include "engine/core/text.h"

std::string_view trimmed(std::string_view text) {
  constexpr const char* whiteSpace = " \t\r\n";
  auto start = text.find_first_not_of(whiteSpace);
  if (start == text.npos) return "";

  auto last = text.find_last_not_of(whiteSpace);
  return text.substr(start, last - start + 1);
}

Text lowered(std::string_view text) {
  Text result(text);
  // Bytes of multi-byte UTF-8 characters lie outside A to Z, so they stay intact.
  for (auto& letter : result)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return result;
}

std::string_view lastPart(std::string_view path) {
  size_t start = path.rfind('/') + 1;      // 0 if there is no "/", because npos + 1 is 0
  return path.substr(start);
}

std::string_view takePart(std::string_view& text, char separator) {
  auto part = text.substr(0, text.find(separator));
  size_t withSeparator = part.size() + 1;
  // For a last part "blue", withSeparator is 5 but only 4 bytes remain; removing more than that is
  // undefined.
  text.remove_prefix(std::min(withSeparator, text.size()));      // there is no separator behind the last part
  return part;
}
