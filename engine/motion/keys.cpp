#include "engine/motion/keys.h"

static std::string_view trimmed(std::string_view text) {
  size_t first = text.find_first_not_of(' ');
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

bool keys::parse(std::string_view text, float& value) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size();
}

bool keys::parse(std::string_view text, bool& value) {
  value = text == "on";
  return value || text == "off";
}

std::optional<keys::Part> keys::take(std::string_view& text) {
  Part part;
  size_t comma = text.find(',');
  auto key = text.substr(0, comma);
  text = comma == text.npos ? "" : text.substr(comma + 1);

  size_t colon = key.find(':');
  if (colon == key.npos || !parse(trimmed(key.substr(0, colon)), part.time)) return {};
  part.value = trimmed(key.substr(colon + 1));
  size_t lastWord = part.value.rfind(' ');
  if (lastWord != part.value.npos && parseValue(part.value.substr(lastWord + 1), part.course)) part.value = trimmed(part.value.substr(0, lastWord));
  return part;
}
