#include "engine/core/type.h"

#include <cstring>

#include <fmt/format.h>

namespace {
// Returns an integer as text. The type tells its size and whether it has a sign.
Text wholeText(const void* value, const Type& type) {
  uint64_t bits = 0;
  std::memcpy(&bits, value, type.size);
  if (!type.isSigned) return std::to_string(bits);

  // Extends a negative number to 64 bits: the int8_t -2 is 0xFE, and becomes 0xFFFFFFFFFFFFFFFE. Shifting the
  // number to the left end and back fills the upper bits with its sign.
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
