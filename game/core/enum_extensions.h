// Goes through the values of an enumeration in the order of their numbers. Negative numbers come last.
//
//   EnumExtensions::Foreach<BoosterType>([](BoosterType type) { … });
//   DayType tomorrow = EnumExtensions::Next(today);
#pragma once
#include "engine/core/enum.h"

namespace EnumExtensions {
// Returns the numbers of all values in ascending order, but negative ones last.
List<int> Ascending(const EnumTable& table);

template <DescribedEnum T>
List<T> Values() {
  List<T> values;
  for (int number : Ascending(enumTable(T{}))) values.push_back(static_cast<T>(number));
  return values;
}

template <DescribedEnum T, class Visit>
void Foreach(const Visit& action) {
  for (T value : Values<T>()) action(value);
}

template <DescribedEnum T, class Visit>
void ForeachName(const Visit& action) {
  for (T value : Values<T>()) action(nameOf(value));
}

// Returns the value that is `steps` places after `value`. After the last value comes the first one again. If the
// enumeration doesn't contain `value`, returns the first value.
template <DescribedEnum T>
T Next(T value, size_t steps = 1) {
  List<T> values = Values<T>();
  for (size_t i = 0; i < values.size(); ++i) {
    if (values[i] == value) return values[(i + steps) % values.size()];
  }
  return values[0];
}

template <DescribedEnum T>
T Previous(T value) {
  // After the last value comes the first one again. So in an enumeration of 5 values, 5 steps lead back to the
  // same value, and 4 steps lead to the previous one.
  size_t wholeRound = Values<T>().size();
  return Next(value, wholeRound - 1);
}
}  // namespace EnumExtensions
