#include "game/publisher/files/paths.h"

#include <algorithm>
#include <filesystem>

#include "engine/core/text.h"

namespace Pellion {
Text Paths::Normalize(std::string_view path) {
  Text normalized(trimmed(path));
  std::ranges::replace(normalized, '\\', '/');
  return normalized;
}

Text Paths::Combine(const List<Text>& paths) {
  std::filesystem::path joined;
  for (const auto& part : paths) {
    if (!part.empty()) joined /= part;
  }
  return Normalize(joined.string());
}

std::optional<Text> Paths::GetDirectoryName(std::string_view path) {
  std::filesystem::path normalized(Normalize(path));
  bool isRoot = !normalized.has_relative_path();
  if (isRoot) return std::nullopt;
  return normalized.parent_path().string();
}

Text Paths::GetFileName(std::string_view path) {
  std::filesystem::path normalized(Normalize(path));
  return Text(trimmed(normalized.filename().string()));
}
}  // namespace Pellion
