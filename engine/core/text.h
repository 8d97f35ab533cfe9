// Functions for names, keys, paths and numbers in texts. Use engine/core/language.h for texts that people read.
#pragma once
#include <charconv>
#include <cmath>

#include "engine/core/base.h"

std::string_view trimmed(std::string_view text);       // without spaces, tabs and line breaks at both ends
Text lowered(std::string_view text);                   // changes only A to Z
std::string_view lastPart(std::string_view path);      // "strike" of "Clips/Fighter/strike"

// Removes the first part of `text` together with the separator behind it, and returns that part:
//
//   std::string_view rest = "red,green,blue";
//   takePart(rest, ',')                                // "red"; `rest` is now "green,blue"
std::string_view takePart(std::string_view& text, char separator);

// Converts the whole text to a number. Returns nothing if the text holds anything else, or if the
// number doesn't fit.
template <class Number>
std::optional<Number> numberOf(std::string_view text) {
  const char* textEnd = text.data() + text.size();
  Number number{};
  auto [numberEnd, error] = std::from_chars(text.data(), textEnd, number);

  bool isWholeText = numberEnd == textEnd;
  if (error != std::errc() || !isWholeText) return {};
  if constexpr (std::is_floating_point_v<Number>) {
    if (!std::isfinite(number)) return {};
  }
  return number;
}
