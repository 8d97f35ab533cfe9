#include "engine/core/type.h"

#include <cstring>

#include <fmt/format.h>

Text describe::fieldName(const char* identifier) {
  Text name = identifier;
  if (name.ends_with('_')) name.pop_back();
  return name;
}

Text textOf(const void* value, const Type& type) {
  switch (type.kind) {
    case Type::boolean: return *static_cast<const bool*>(value) ? "True" : "False";
    case Type::real:
      return type.size == sizeof(float) ? fmt::format("{}", *static_cast<const float*>(value))
                                        : fmt::format("{}", *static_cast<const double*>(value));
    case Type::text: return *static_cast<const Text*>(value);
    case Type::value: return type.print(value);
    case Type::choice: return enumName(*type.choices(), *static_cast<const int*>(value));
    case Type::whole: {
      uint64_t bits = 0;
      std::memcpy(&bits, value, type.size);
      auto unused = 64 - type.size * 8;
      return type.isSigned ? std::to_string(static_cast<int64_t>(bits << unused) >> unused) : std::to_string(bits);
    }
    case Type::maybe: {
      const void* held = type.get(value);
      return held ? textOf(held, type.element()) : "";
    }
    default: return "";
  }
}
