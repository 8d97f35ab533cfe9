// TextArg is a value that replaces a placeholder of a text, or a part of a text key. It can be made from a text, a
// number or an enumeration value:
//
//   LocalizeKey::GetHintBossBuff(type, {buff->value1, buff->value2});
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

  // Accepts any type that can be written as a text, such as Color.
  template <describe::TextValue T>
  TextArg(const T& value) : text(printValue(value)) {}
};

using TextArgs = List<TextArg>;
