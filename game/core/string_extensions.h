// Reads numbers, enumeration values and lists from texts of the server and of configuration files:
//
//   auto parts = StringExtensions::ToStrings("fire;12", ';');
//   auto figure = ListExtensions::GetEnumByInidex(parts, 0, FigureType::none);
//   int count = ListExtensions::GetIntByInidex(parts, 1);
//
// These functions never fail. If something is missing or can't be read, they return the default.
#pragma once
#include "engine/core/color.h"
#include "engine/core/enum.h"

namespace StringExtensions {
int ToInt(std::string_view text, int def = 0);
uint64_t ToUlong(std::string_view text, uint64_t def = 0);
double ToDouble(std::string_view text, double def = 0);

// Returns the enumeration value with this name, or `defaultValue` if there is none. Upper and lower case must match.
template <DescribedEnum T>
T ToEnum(std::string_view text, T defaultValue = T{}) {
  return enumOf<T>(text, defaultValue);
}

// Splits a text at each separator: "a;;b" has the parts "a", "" and "b". An empty text has no parts.
List<Text> ToStrings(std::string_view text, char separator);

// Splits a text into numbers: "1;2" has the numbers 1 and 2. Leaves out parts that are not numbers.
List<int> ToInts(std::string_view text, char separator);

// Splits a text into values of an enumeration. Leaves out parts that are not names of the enumeration. Also
// leaves out the value 0, which is usually `none`.
template <DescribedEnum T>
List<T> ToEnums(std::string_view text, char separator) {
  List<T> values;
  for (const auto& part : ToStrings(text, separator)) {
    auto value = enumOf<T>(part);
    if (value != T{}) values.push_back(value);
  }
  return values;
}

// Returns the text with tags that colour it in a label: "<color=#FFD800FF>text</color>".
Text AddColor(const Text& text, const Color& color);
}  // namespace StringExtensions

// These functions read one entry of a list, for example of the parts that ToStrings() returns. "ByInidex" in their
// names is a misspelt "ByIndex".
namespace ListExtensions {
template <class T>
T GetByIndex(const List<T>& list, int index, T def = {}) {
  bool isInList = index >= 0 && static_cast<size_t>(index) < list.size();
  return isInList ? list[index] : def;
}

inline int GetIntByInidex(const List<Text>& list, int index, int def = 0) {
  return StringExtensions::ToInt(GetByIndex(list, index), def);
}
inline uint64_t GetUlongByInidex(const List<Text>& list, int index, uint64_t def = 0) {
  return StringExtensions::ToUlong(GetByIndex(list, index), def);
}
template <DescribedEnum T>
T GetEnumByInidex(const List<Text>& list, int index, T defaultValue = T{}) {
  return StringExtensions::ToEnum<T>(GetByIndex(list, index), defaultValue);
}

// Returns the colour at this index of the list, which contains texts such as "#FFD800" or "FFD800". Returns white
// if there is no colour.
Color GetColorByInidex(const List<Text>& list, int index);
}  // namespace ListExtensions
