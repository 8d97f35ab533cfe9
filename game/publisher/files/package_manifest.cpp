#include "game/publisher/files/package_manifest.h"

#include <filesystem>

#include <fmt/format.h>

#include "engine/core/json.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "game/core/string_extensions.h"

namespace fs = std::filesystem;

namespace Pellion {
DESCRIBE(PackageManifest::Data);

bool PackageManifest::IsProjectRoot(const Text& path) {
  std::error_code error;
  return fs::is_directory(path + "/Assets", error) || fs::is_directory(path + "/Packages", error);
}

PackageManifest::PackageManifest(const Text& sourceFile) {
  std::error_code error;
  auto folder = fs::absolute(sourceFile, error).lexically_normal().parent_path();
  for (; folder.has_relative_path() && !IsProjectRoot(folder); folder = folder.parent_path()) {
    if (!fileExists(folder / "package.json")) continue;
    _manifest = readAnswer<Data>(readFile(folder / "package.json"));
    return;
  }
}

List<int> PackageManifest::Version() const {
  Text digits = _manifest ? _manifest->version : "0.0.0.1";
  std::erase_if(digits, [](unsigned char letter) { return letter != '.' && !std::isdigit(letter); });
  auto numbers = StringExtensions::ToInts(digits, '.');
  if (std::ssize(numbers) != std::ranges::count(digits, '.') + 1 || numbers.size() < 2 || numbers.size() > 4)
    throw std::invalid_argument("No version: " + digits);
  return numbers;
}

Text PackageManifest::Identity() const { return fmt::format("{} {}", DisplayName(), fmt::join(Version(), ".")); }

Text PackageManifest::ToString() const {
  if (!_manifest) return "No manifest data";
  return fmt::format("Data {{ name = {}, displayName = {}, version = {} }}", _manifest->name, _manifest->displayName,
                     _manifest->version);
}
}  // namespace Pellion
