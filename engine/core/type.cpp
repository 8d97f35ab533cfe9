#include "engine/core/type.h"

Text describe::fieldName(const char* identifier) {
  Text name = identifier;
  if (name.ends_with('_')) name.pop_back();
  return name;
}
