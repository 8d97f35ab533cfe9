// Enumerations whose names are data: they travel in answers, saves, text keys and templates.
//
//   ENUM(RarityType, none, common, rare, legendary = 4);
//
// describes names, numbers, gaps and declaration order in one place. A name that C++ can't spell gets a trailing
// underscore (`new_`), which its text hasn't. Inside a class write MEMBER_ENUM.
#pragma once
#include "engine/core/base.h"

class EnumTable {
 public:
  struct Entry {
    Text name;
    int value;
  };

  // `values` is the enumeration's own source text: "none, common, rare = 4".
  explicit EnumTable(std::string_view values);

  const List<Entry>& entries() const { return entries_; }            // in declaration order
  const Entry* find(std::string_view name) const;                    // exactly this name
  const Entry* find(int value) const;

 private:
  List<Entry> entries_;
  Map<Text, size_t> byName_;
};

#define ENUM(Name, ...)                         \
  enum class Name : int { __VA_ARGS__ };        \
  inline const EnumTable& enumTable(Name) {     \
    static const EnumTable table(#__VA_ARGS__); \
    return table;                               \
  }

#define MEMBER_ENUM(Name, ...)                  \
  enum class Name : int { __VA_ARGS__ };        \
  friend const EnumTable& enumTable(Name) {     \
    static const EnumTable table(#__VA_ARGS__); \
    return table;                               \
  }

template <class T>
concept DescribedEnum = std::is_enum_v<T> && requires(T value) { enumTable(value); };

// The text of a value; a number without a name gives the number.
Text enumName(const EnumTable& table, int value);
template <DescribedEnum T>
Text nameOf(T value) {
  return enumName(enumTable(value), static_cast<int>(value));
}

// The value of exactly this name, else `otherwise`.
template <DescribedEnum T>
T enumOf(std::string_view name, T otherwise = T{}) {
  const auto* entry = enumTable(T{}).find(name);
  return entry ? static_cast<T>(entry->value) : otherwise;
}

// Like enumOf, and a decimal number counts too.
std::optional<int> enumNumber(const EnumTable& table, std::string_view nameOrNumber);
template <DescribedEnum T>
T enumOfNameOrNumber(std::string_view text, T otherwise = T{}) {
  auto value = enumNumber(enumTable(T{}), text);
  return value ? static_cast<T>(*value) : otherwise;
}

// All values in declaration order.
template <DescribedEnum T>
List<T> valuesOf() {
  List<T> values;
  for (const auto& entry : enumTable(T{}).entries()) values.push_back(static_cast<T>(entry.value));
  return values;
}
