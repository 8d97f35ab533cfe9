#include "engine/core/type.h"

#include <cstring>

#include <fmt/format.h>

namespace {
// Writes an integer of any size.
Text wholeText(const void* value, const Type& type) {
  uint64_t bits = 0;
  std::memcpy(&bits, value, type.size);
  if (!type.isSigned) return std::to_string(bits);

  // Extends the sign of a negative number to 64 bits: 0xFE, an int8_t of -2, becomes 0xFFFFFFFFFFFFFFFE. Shifting
  // it to the left end and back fills the upper bits with the sign.
  auto unusedBits = 64 - type.size * 8;
  return std::to_string(static_cast<int64_t>(bits << unusedBits) >> unusedBits);
}

Text realText(const void* value, const Type& type) {
  if (type.size == sizeof(float)) return fmt::format("{}", *static_cast<const float*>(value));
  return fmt::format("{}", *static_cast<const double*>(value));
}
}  // namespace

Text describe::fieldName(const char* identifier) {
  Text name = identifier;
  if (name.ends_with('_')) name.pop_back();
  return name;
}

// Writes a value for a form that the game sends to its server, which expects "True" and "False" with a capital
// letter. The log uses the same texts.
Text textOf(const void* value, const Type& type) {
  switch (type.kind) {
    case Type::boolean: return *static_cast<const bool*>(value) ? "True" : "False";
    case Type::whole: return wholeText(value, type);
    case Type::real: return realText(value, type);
    case Type::text: return *static_cast<const Text*>(value);
    case Type::value: return type.print(value);
    case Type::choice: return enumName(*type.choices(), *static_cast<const int*>(value));
    case Type::maybe: {
      const void* held = type.get(value);
      return held ? textOf(held, type.element()) : "";
    }
    default: return "";
  }
}
