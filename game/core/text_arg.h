// A value that goes into a text or a text key: a text as it is, a number in decimal, an enumeration by its name.
#pragma once
#include "engine/core/type.h"

struct TextArg {
  Text text;

  TextArg() = default;
  TextArg(Text text) : text(std::move(text)) {}
  TextArg(std::string_view text) : text(text) {}
  TextArg(const char* text) : text(text) {}
  template <std::integral T>
  TextArg(T number) : text(std::to_string(number)) {}
  TextArg(double number);
  template <DescribedEnum T>
  TextArg(T value) : text(nameOf(value)) {}
  template <describe::TextValue T>
  TextArg(const T& value) : text(printValue(value)) {}
};
using TextArgs = List<TextArg>;
