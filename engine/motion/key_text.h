// The parts of a key in a clip, such as "0.09: -30 cubic_in": its time, its value and its Ease. Keys (keys.h) uses
// these functions to read and write a whole list of keys.
#pragma once
#include <fmt/format.h>

#include "engine/core/color.h"
#include "engine/draw/sprite.h"
#include "engine/motion/ease.h"

namespace keys {
struct KeyText {
  float time = 0;
  std::string_view value;
  Ease ease = Ease::sine_in_out;
};
// Reads the first key of the text, such as "0.09: -30 cubic_in", and removes it from the text. Returns nothing if the
// key is malformed.
std::optional<KeyText> take(std::string_view& text);

// Reads the value of a key, such as "-30". Numbers and switches need functions of their own, because they have no
// parseValue().
bool parse(std::string_view text, float& value);
bool parse(std::string_view text, bool& value);  // "on" or "off"
template <class T>
bool parse(std::string_view text, T& value) {
  return parseValue(text, value);
}

// Returns the value of a key as text.
inline Text print(float value) { return fmt::format("{}", value); }
inline Text print(bool value) { return value ? "on" : "off"; }
template <class T>
Text print(const T& value) {
  return printValue(value);
}
}  // namespace keys
