#include "engine/template/read_value.h"

#include "engine/core/text.h"

namespace {
// Reads a number into `value`. If the text isn't a number, or if the number is too large for the type, returns
// false and doesn't change the value.
template <class Number>
bool readNumber(void* value, std::string_view text) {
  auto number = numberOf<Number>(text);
  if (number) std::memcpy(value, &*number, sizeof(Number));
  return number.has_value();
}

bool readWholeNumber(const Type& type, void* value, std::string_view text) {
  switch (type.size) {
    case 1: return type.isSigned ? readNumber<int8_t>(value, text) : readNumber<uint8_t>(value, text);
    case 2: return type.isSigned ? readNumber<int16_t>(value, text) : readNumber<uint16_t>(value, text);
    case 4: return type.isSigned ? readNumber<int32_t>(value, text) : readNumber<uint32_t>(value, text);
    default: return type.isSigned ? readNumber<int64_t>(value, text) : readNumber<uint64_t>(value, text);
  }
}

bool readBoolean(void* value, std::string_view text) {
  if (text != "true" && text != "false") return false;
  *static_cast<bool*>(value) = text == "true";
  return true;
}

bool readChoice(const Type& type, void* value, std::string_view text) {
  auto number = enumNumber(*type.choices(), text);
  if (number) std::memcpy(value, &*number, sizeof(int));
  return number.has_value();
}

// Reads a text such as "fire, ice". Returns false if an element doesn't fit the type.
bool readList(const Type& type, void* list, std::string_view text) {
  type.clear(list);
  text = trimmed(text);
  while (!text.empty()) {
    auto item = trimmed(takePart(text, ','));
    if (!readValue(type.element(), type.append(list), item)) return false;
  }
  return true;
}

void copyList(const Type& type, void* to, const void* from) {
  type.clear(to);
  for (size_t i = 0, count = type.count(from); i < count; ++i)
    copyValue(type.element(), type.append(to), type.at(const_cast<void*>(from), i));
}

void copyMaybe(const Type& type, void* to, const void* from) {
  const auto* held = type.get(from);
  if (held) copyValue(type.element(), type.fill(to), held);
  else type.reset(to);
}

void copyRecord(const Type& type, void* to, const void* from) {
  if (type.base) copyValue(*type.base, type.toBase(to), type.toBase(const_cast<void*>(from)));
  for (const auto& field : type.fields) copyValue(field.type(), field.in(to), field.in(from));
}

// Returns true if `=` doesn't copy a value of this type completely, because the value contains pointers, or because
// the type has no assignment at all. `depth` tells how deeply this type is nested inside other types.
bool needsDeepCopy(const Type& type, int depth) {
  // This function calls itself for the types of the fields. If a record contains records of its own type, that
  // would never end. So it returns true from this depth on: a deep copy is always right, only slower.
  constexpr int maxDepth = 5;
  if (depth > maxDepth) return true;

  bool isPtrOrOptional = type.kind == Type::maybe;  // a std::optional may hold pointers
  bool canBeAssigned = type.copy != nullptr;
  if (isPtrOrOptional || !canBeAssigned) return true;

  if (type.kind == Type::list) return needsDeepCopy(type.element(), depth + 1);
  if (type.kind != Type::record) return false;

  if (type.base && needsDeepCopy(*type.base, depth + 1)) return true;
  return std::ranges::any_of(type.fields, [&](const Field& field) { return needsDeepCopy(field.type(), depth + 1); });
}
}  // namespace

// Sets a value of any type from its text. Returns false if the text doesn't fit the type.
bool readValue(const Type& type, void* value, std::string_view text) {
  switch (type.kind) {
    case Type::boolean: return readBoolean(value, text);
    case Type::whole: return readWholeNumber(type, value, text);
    case Type::real:
      return type.size == sizeof(float) ? readNumber<float>(value, text) : readNumber<double>(value, text);
    case Type::text: *static_cast<Text*>(value) = text; return true;
    case Type::choice: return readChoice(type, value, text);
    case Type::value: return type.parse(value, text);
    case Type::list: return readList(type, value, text);
    case Type::maybe: {  // a Ptr or std::optional
      void* held = type.fill(value);  // creates the value inside it
      return readValue(type.element(), held, text);
    }
    default: return false;  // a record isn't written as one text, and Draft::finish() sets references
  }
}

// Copies a value with everything inside it, such as the elements of a list.
void copyValue(const Type& type, void* to, const void* from) {
  switch (type.kind) {
    case Type::list: return copyList(type, to, from);
    case Type::maybe: return copyMaybe(type, to, from);
    case Type::record: return copyRecord(type, to, from);
    default:
      if (type.copy) type.copy(to, from);  // null for a type without assignment; `to` then keeps its value
  }
}

bool needsDeepCopy(const Type& type) { return needsDeepCopy(type, /*depth=*/0); }
