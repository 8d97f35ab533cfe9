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

// Removes the first key from the text, such as "0.09: -30 cubic_in", and returns its parts.
std::optional<keys::KeyText> keys::take(std::string_view& text) {
  auto source = takePart(text, ',');  // "0.09: -30 cubic_in"
  if (!source.contains(':')) return {};

  KeyText key;
  auto time = trimmed(takePart(source, ':'));
  if (!parse(time, key.time)) return {};
  key.value = trimmed(source);

  // The last word can be the name of an Ease, such as "cubic_in". Otherwise it belongs to the value, like the 20 in
  // "10 20".
  size_t lastSpace = key.value.rfind(' ');
  if (lastSpace == key.value.npos) return key;
  auto lastWord = key.value.substr(lastSpace + 1);
  const auto* ease = enumTable(Ease{}).find(lastWord);
  if (!ease) return key;

  key.ease = static_cast<Ease>(ease->value);
  key.value = trimmed(key.value.substr(0, lastSpace));
  return key;
}
