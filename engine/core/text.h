// What stands in texts: words, parts, numbers.
#pragma once
#include <charconv>
#include <cmath>

#include "engine/core/base.h"

std::string_view trimmed(std::string_view text);       // without white space around it
Text lowered(std::string_view text);                   // only A to Z: names and marks, not what people read
std::string_view lastPart(std::string_view path);      // "strike" of "Clips/Fighter/strike"

// Takes what stands before the next separator off the front, and the separator with it.
std::string_view takePart(std::string_view& text, char separator);

// The number that the whole text is; none when it is anything else or doesn't fit.
template <class Number>
std::optional<Number> numberOf(std::string_view text) {
  Number number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  if constexpr (std::is_floating_point_v<Number>)
    if (!std::isfinite(number)) return {};
  return number;
}
