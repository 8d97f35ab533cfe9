// Enumerations whose values have names at run time, since answers of the server, saves, text keys and
// templates use these names:
//
//   ENUM(RarityType, none, common, rare, legendary = 4);
//
//   nameOf(RarityType::rare)              // "rare"
//   enumOf<RarityType>("legendary")       // RarityType::legendary
//   valuesOf<RarityType>()                // all four, in this order
//
// Use MEMBER_ENUM inside a class. If a name is a C++ keyword, add an underscore: `new_` has the name "new".
#pragma once
#include "engine/core/base.h"

// The names and numbers of one enumeration. ENUM makes it from the enumeration's source text.
class EnumTable {
 public:
  struct Entry {
    Text name;
    int value;
  };

  // `values` is the text of the declaration: "none, common, rare = 4".
  explicit EnumTable(std::string_view values);

  const List<Entry>& entries() const { return entries_; }      // in the order of the declaration
  const Entry* find(std::string_view name) const;              // null if no value has exactly this name
  const Entry* find(int value) const;                          // null if no value has this number

 private:
  List<Entry> entries_;
  Map<Text, size_t> indexByName_;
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

// An enumeration that was declared by ENUM or MEMBER_ENUM.
template <class T>
concept DescribedEnum = std::is_enum_v<T> && requires(T value) { enumTable(value); };

// Returns the name of a value. For a number without a name, it returns the number as text.
Text enumName(const EnumTable& table, int value);
template <DescribedEnum T>
Text nameOf(T value) {
  return enumName(enumTable(value), static_cast<int>(value));
}

// Returns the value with exactly this name. If the enumeration has no such value, returns `otherwise`.
template <DescribedEnum T>
T enumOf(std::string_view name, T otherwise = T{}) {
  const auto* entry = enumTable(T{}).find(name);
  return entry ? static_cast<T>(entry->value) : otherwise;
}

// Returns the number of the value that a text stands for. The text can be a name or a number: "legendary" and "4"
// both give 4. A number is accepted even if the enumeration has no value for it.
std::optional<int> enumNumber(const EnumTable& table, std::string_view nameOrNumber);
// Returns the value that a text stands for: "legendary" and "4" both give RarityType::legendary. If the text is
// neither a name nor a number, returns `otherwise`.
template <DescribedEnum T>
T enumOfNameOrNumber(std::string_view text, T otherwise = T{}) {
  auto value = enumNumber(enumTable(T{}), text);
  return value ? static_cast<T>(*value) : otherwise;
}

// Returns all values in the order of the declaration.
template <DescribedEnum T>
List<T> valuesOf() {
  List<T> values;
  for (const auto& entry : enumTable(T{}).entries()) values.push_back(static_cast<T>(entry.value));
  return values;
}
