// JSON in and out, over the one description that every record has.
#pragma once
#include "engine/core/type.h"

// Answers of the server: what can be read is read. A member that doesn't fit, is null or unknown costs itself alone;
// names match exactly first, then in any case; texts and numbers convert into each other; what is absent keeps the
// value that the record's constructor gave it. A null in a list stands for a blank entry. False when the text holds no
// JSON object at all.
bool readAnswer(std::string_view json, void* record, const Type& type);
template <class T>
bool readAnswer(std::string_view json, T& record) {
  return readAnswer(json, &record, typeOf<T>());
}
template <class T>
Ptr<T> readAnswer(std::string_view json) {
  auto record = make<T>();
  return readAnswer(json, *record) ? record : nullptr;
}

// Configuration files, saves and packed assets: strict. Enumerations stand as numbers (their names are read, too);
// a broken file throws BadData with line and reason, and the record is then to be thrown away. Reading over an existing
// record writes only the members that the text has.
struct BadData : std::runtime_error {
  using std::runtime_error::runtime_error;
};
enum class UnknownMembers { ignored, refused };
void readData(std::string_view json, void* record, const Type& type, UnknownMembers unknown = UnknownMembers::ignored);
template <class T>
void readData(std::string_view json, T& record, UnknownMembers unknown = UnknownMembers::ignored) {
  readData(json, &record, typeOf<T>(), unknown);
}

// Whether the text is a JSON object with at least one of this record's members.
bool hasMemberOf(std::string_view json, const Type& type);

// Keys in declaration order, those of base records first; enumerations as numbers; a real number reads back the same.
Text writeJson(const void* record, const Type& type);
template <class T>
Text writeJson(const T& record) {
  return writeJson(&record, typeOf<T>());
}

// A flat object of texts (numbers count as their text), in the order of the file: a hash index, a language table.
using TextTable = List<std::pair<Text, Text>>;
std::optional<TextTable> readTable(std::string_view json);
Text writeTable(const TextTable& table);
