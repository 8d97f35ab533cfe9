#include "engine/motion/key_text.h"

#include "engine/core/text.h"

bool keys::parse(std::string_view text, float& value) {
  auto number = numberOf<float>(text);
  if (!number) return false;

  value = *number;
  return true;
}

bool keys::parse(std::string_view text, bool& value) {
  value = text == "on";
  return text == "on" || text == "off";
}

std::optional<keys::KeyText> keys::take(std::string_view& text) {
  auto source = takePart(text, ',');  // "0.09: -30 cubic_in"
  if (!source.contains(':')) return {};

  KeyText key;
  auto time = trimmed(takePart(source, ':'));
  if (!parse(time, key.time)) return {};
  key.value = trimmed(source);

  // An Ease can follow the value, as the last word. If the last word isn't the name of an Ease, it is a part of
  // the value. A number can't be taken for a curve, because each point of a curve has two numbers.
  size_t lastSpace = key.value.rfind(' ');
  if (lastSpace == key.value.npos) return key;
  bool hasCurve = parseValue(key.value.substr(lastSpace + 1), key.curve);
  if (hasCurve) key.value = trimmed(key.value.substr(0, lastSpace));
  return key;
}
