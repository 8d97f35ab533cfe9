/*
 * Cuts one key per call off the front of a text, and reads numbers and switches.
 */
#include "engine/motion/keys.h"

#include "engine/core/text.h"

bool keys::parse(std::string_view text, float& value) {
  auto number = numberOf<float>(text);
  if (number) value = *number;
  return number.has_value();
}

bool keys::parse(std::string_view text, bool& value) {
  // Malformed text also sets false, so only the result tells it from "off".
  value = text == "on";
  return value || text == "off";
}

std::optional<keys::Part> keys::take(std::string_view& text) {
  Part part;
  auto key = takePart(text, ',');
  if (key.find(':') == key.npos || !parse(trimmed(takePart(key, ':')), part.time)) return {};
  part.value = trimmed(key);
  // In "-30 cubic_in", the space at 3 leaves "-30"; a value without a space stays whole.
  size_t lastWord = part.value.rfind(' ');
  if (lastWord != part.value.npos && parseValue(part.value.substr(lastWord + 1), part.course))
    part.value = trimmed(part.value.substr(0, lastWord));
  return part;
}
