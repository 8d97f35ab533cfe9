// A record's field by its name. Many records have a field for each value of an enum: a new kind then needs no more than
// both.
#pragma once
#include "engine/core/type.h"

// Where the field is; none when the record has no such field of this type.
template <class T, class Record>
auto* FieldNamed(Record& record, std::string_view name) {
  using Value = std::conditional_t<std::is_const_v<Record>, const T, T>;
  for (const auto& field : Record::type().fields)
    if (field.name == name && &field.type() == &typeOf<T>()) return static_cast<Value*>(field.in(&record));
  return static_cast<Value*>(nullptr);
}

// What the record has for this kind, or nothing.
template <class T, class Record>
T ValueOf(const Record& record, std::string_view kind) {
  const auto* value = FieldNamed<T>(record, kind);
  return value ? *value : T();
}
template <class T, class Record, DescribedEnum Kind>
T ValueOf(const Record& record, Kind kind) {
  return ValueOf<T>(record, nameOf(kind));
}
