// Reads and writes records as JSON. Any record can be used that is described as engine/core/type.h shows.
//
//   auto answer = readAnswer<BuyCoinsAnswer>(text);      // from the server: tolerant, null if `text` is no JSON object
//   readData(text, save);                                // from a file: strict, throws BadData
//   Text text = writeJson(save);
#pragma once
#include "engine/core/type.h"

// Reads an answer of the server. Returns false if the text is no valid JSON object. Otherwise stores
// every value that fits the record:
// - If the text has no value for a member, or one of a wrong type, the member keeps the value that it had before.
// - A null empties a Ptr or a std::optional. For any other member, a null changes nothing.
// - A name in the text can differ from the member's name in upper and lower case: "Coins" fills the member `coins`,
//   unless the record also has a member `Coins`.
// - Texts and numbers are converted into each other.
// - A null in a list becomes a record with default values, so the list never holds a null pointer.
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

// Thrown by readData.
struct BadData : std::runtime_error {
  using std::runtime_error::runtime_error;
};
enum class UnknownMembers { ignored, refused };

// Reads a configuration file, a save or a packed asset. Members that the text doesn't have keep their values.
// If a value has a wrong type, it throws BadData with the line and the reason; the record is then half
// filled, so don't use it.
void readData(std::string_view json, void* record, const Type& type, UnknownMembers unknown = UnknownMembers::ignored);
template <class T>
void readData(std::string_view json, T& record, UnknownMembers unknown = UnknownMembers::ignored) {
  readData(json, &record, typeOf<T>(), unknown);
}

// Returns whether the text is a JSON object that has at least one member of this record type.
bool hasMemberOf(std::string_view json, const Type& type);

// Returns the record as JSON. The members stand in the order of their declaration, those of the base record first.
// Enumerations become numbers. Real numbers get enough digits to be read back exactly.
Text writeJson(const void* record, const Type& type);
template <class T>
Text writeJson(const T& record) {
  return writeJson(&record, typeOf<T>());
}

// A JSON object that holds only texts, such as a language table: {"Shop.title":"Shop","Shop.buy":"Buy"}.
// The entries stay in the order of the file. readTable turns numbers into texts. It returns nothing if
// the text is no valid JSON object.
using TextTable = List<std::pair<Text, Text>>;
std::optional<TextTable> readTable(std::string_view json);
Text writeTable(const TextTable& table);
