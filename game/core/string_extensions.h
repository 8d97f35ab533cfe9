// Texts that hold numbers, names and lists. Nothing here fails: what doesn't read gives the stated default.
#pragma once
#include "engine/core/color.h"
#include "engine/core/enum.h"

namespace StringExtensions {
int ToInt(std::string_view text, int def = 0);
uint64_t ToUlong(std::string_view text, uint64_t def = 0);
double ToDouble(std::string_view text, double def = 0);
// Exact names only.
template <DescribedEnum T>
T ToEnum(std::string_view text, T defaultValue = T{}) {
  return enumOf<T>(text, defaultValue);
}

// The parts between the separators, empty ones included; an empty text has none.
List<Text> ToStrings(std::string_view text, char separator);
// The parts that are numbers.
List<int> ToInts(std::string_view text, char separator);
// The parts that name a value, without those that name the one numbered 0.
template <DescribedEnum T>
List<T> ToEnums(std::string_view text, char separator) {
  List<T> values;
  for (const auto& part : ToStrings(text, separator))
    if (auto value = enumOf<T>(part); value != T{}) values.push_back(value);
  return values;
}
// Wrapped in the mark that gives a part of a label its colour.
Text AddColor(const Text& text, const Color& color);
}  // namespace StringExtensions

namespace ListExtensions {
template <class T>
T GetByIndex(const List<T>& list, int index, T def = {}) {
  return index >= 0 && static_cast<size_t>(index) < list.size() ? list[index] : def;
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
// "#" may be missing; white when there is no such colour.
Color GetColorByInidex(const List<Text>& list, int index);
}  // namespace ListExtensions
