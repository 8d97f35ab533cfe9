#include "game/publisher/identity/identity.h"

#include <algorithm>

#include "engine/core/text.h"
#include "engine/device/device.h"

namespace Pellion {
Text Identity::CompanyName() { return Text(trimmed(Application::company)); }
Text Identity::ProductName() { return Text(trimmed(Application::product)); }
Text Identity::Value() { return CompanyName() + "_" + ProductName(); }

Text Identity::GetUniqueId(std::string_view typeName, std::string_view prefix, std::string_view suffix) {
  auto id = Value() + "_" + Text(typeName);
  if (Text before(trimmed(prefix)); !before.empty()) id = before + "_" + id;
  if (Text after(trimmed(suffix)); !after.empty()) id += "_" + after;
  std::ranges::replace_if(id, [](char letter) { return std::string_view(" -,.").contains(letter); }, '_');
  return id;
}
}  // namespace Pellion
