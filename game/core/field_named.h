// Finds a field of a record by its name. Some records have one field for each value of an enumeration:
//
//   Sprite icon = ValueOf<Sprite>(icons, ResourceType::coins);      // reads icons.coins
//
// For a new enumeration value, only the record needs a new field. The code that reads it stays the same.
#pragma once
#include "engine/core/type.h"

// Returns a pointer to the field, or null if the record has no field of this name and type.
template <class T, class Record>
auto* FieldNamed(Record& record, std::string_view name) {
  using Value = std::conditional_t<std::is_const_v<Record>, const T, T>;

  for (const auto& field : Record::type().fields) {
    bool isOfType = &field.type() == &typeOf<T>();
    if (field.name == name && isOfType) return static_cast<Value*>(field.in(&record));
  }
  return static_cast<Value*>(nullptr);
}

// Returns the value of the field, or T() if the record has no such field.
template <class T, class Record>
T ValueOf(const Record& record, std::string_view name) {
  const auto* value = FieldNamed<T>(record, name);
  return value ? *value : T();
}

template <class T, class Record, DescribedEnum Kind>
T ValueOf(const Record& record, Kind kind) {
  return ValueOf<T>(record, nameOf(kind));
}
