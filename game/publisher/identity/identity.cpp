/*
 * Joins the application's trimmed company and product names with further parts to make a key, and
 * replaces separators only once the whole key is built.
 */
#include "game/publisher/identity/identity.h"

#include <algorithm>

#include "engine/core/text.h"
#include "engine/device/device.h"

namespace Pellion {
Text Identity::CompanyName() { return Text(trimmed(Application::company)); }
Text Identity::ProductName() { return Text(trimmed(Application::product)); }
Text Identity::Value() { return CompanyName() + "_" + ProductName(); }

// Returns a name that no other application uses, such as "Tarvel_Kestrow_Game_Save" for the type "Game.Save".
Text Identity::GetUniqueId(std::string_view typeName, std::string_view prefix, std::string_view suffix) {
  auto id = Value() + "_" + Text(typeName);

  prefix = trimmed(prefix);
  // A prefix of blanks is empty by now, and adds no stray underscore.
  if (!prefix.empty()) id = Text(prefix) + "_" + id;

  suffix = trimmed(suffix);
  if (!suffix.empty()) id += "_" + Text(suffix);

  auto isSeparator = [](char letter) { return std::string_view(" -,.").contains(letter); };
  // This also covers the company and the product, whose spaces Value() leaves in place.
  std::ranges::replace_if(id, isSeparator, '_');
  return id;
}
}  // namespace Pellion
