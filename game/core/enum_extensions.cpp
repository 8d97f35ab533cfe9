#include "game/core/enum_extensions.h"

#include <algorithm>

List<int> EnumExtensions::Ascending(const EnumTable& table) {
  List<int> values;
  for (const auto& entry : table.entries()) values.push_back(entry.value);

  // Compares the values as unsigned numbers, so that negative ones come last. These stand for missing data, for
  // example EventPassType::no_data.
  auto isBefore = [](int a, int b) { return static_cast<uint32_t>(a) < static_cast<uint32_t>(b); };
  std::sort(values.begin(), values.end(), isBefore);
  return values;
}
