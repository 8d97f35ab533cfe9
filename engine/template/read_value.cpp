#include "engine/template/read_value.h"

#include "engine/core/text.h"

namespace {
// Returns false and leaves the value alone if the text isn't a number or is too large for the type.
template <class Number>
bool readNumber(void* value, std::string_view text) {
  auto number = numberOf<Number>(text);
  if (number) std::memcpy(value, &*number, sizeof(Number));
  return number.has_value();
}

template <class Signed, class Unsigned>
bool readWholeNumber(const Type& type, void* value, std::string_view text) {
  return type.isSigned ? readNumber<Signed>(value, text) : readNumber<Unsigned>(value, text);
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

bool readList(const Type& type, void* list, std::string_view text) {
  type.clear(list);
  text = trimmed(text);
  while (!text.empty()) {
    auto item = trimmed(takePart(text, ','));
    auto* element = type.append(list);
    if (!element) return false;  // the list is full
    if (!readValue(type.element(), element, item)) return false;
  }
  return true;
}
}                                // namespace

bool readValue(const Type& type, void* value, std::string_view text) {
  switch (type.kind) {
    case Type::boolean: return readBoolean(value, text);
    case Type::whole:
      switch (type.size) {
        case 1: return readWholeNumber<int8_t, uint8_t>(type, value, text);
        case 2: return readWholeNumber<int16_t, uint16_t>(type, value, text);
        case 4: return readWholeNumber<int32_t, uint32_t>(type, value, text);
        default: return readWholeNumber<int64_t, uint64_t>(type, value, text);
      }
    case Type::real:
      return type.size == sizeof(float) ? readNumber<float>(value, text) : readNumber<double>(value, text);
    case Type::text: *static_cast<Text*>(value) = text; return true;
    case Type::choice: return readChoice(type, value, text);
    case Type::value: return type.parse(value, text);
    case Type::list: return readList(type, value, text);
    case Type::maybe: return readValue(type.element(), type.fill(value), text);
    default: return false;
  }
}

void copyValue(const Type& type, void* to, const void* from) {
  // Some functions of Type take no const pointers, although they don't change the value.
  auto* source = const_cast<void*>(from);

  switch (type.kind) {
    case Type::list:
      type.clear(to);
      for (size_t i = 0, count = type.count(from); i < count; ++i) {
        auto* element = type.append(to);
        if (element) copyValue(type.element(), element, type.at(source, i));
      }
      return;

    case Type::maybe: {
      const auto* held = type.get(from);
      if (held) copyValue(type.element(), type.fill(to), held);
      else type.reset(to);
      return;
    }

    case Type::record:
      if (type.base) copyValue(*type.base, type.toBase(to), type.toBase(source));
      for (const auto& field : type.fields) copyValue(field.type(), field.in(to), field.in(from));
      return;

    default:
      if (type.copy) type.copy(to, from);
  }
}
