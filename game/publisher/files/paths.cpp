#include "game/publisher/files/paths.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/text.h"

namespace Pellion {
Text Paths::Normalize(std::string_view path) {
  Text plain(trimmed(path));
  std::ranges::replace(plain, '\\', '/');
  return plain;
}

Text Paths::Combine(const List<Text>& paths) {
  std::filesystem::path joined;
  for (const auto& part : paths)
    if (!part.empty()) joined /= part;
  return Normalize(joined.string());
}

std::optional<Text> Paths::GetDirectoryName(std::string_view path) {
  std::filesystem::path plain(Normalize(path));
  return plain.has_relative_path() ? std::optional(plain.parent_path().string()) : std::nullopt;
}

Text Paths::GetFileName(std::string_view path) {
  return Text(trimmed(std::filesystem::path(Normalize(path)).filename().string()));
}
}  // namespace Pellion
