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

namespace {
constexpr const char* versionWithoutManifest = "0.0.0.1";

// Removes everything but digits and points: "1.2.3.4" for "1.2.3-pre.4".
Text OnlyDigitsAndPoints(Text version) {
  std::erase_if(version, [](unsigned char letter) { return letter != '.' && !std::isdigit(letter); });
  return version;
}
}  // namespace

bool PackageManifest::IsProjectRoot(const Text& path) {
  std::error_code error;
  return fs::is_directory(path + "/Assets", error) || fs::is_directory(path + "/Packages", error);
}

// Searches for package.json in the folder of the source file, and then in the folders above it. Ignores the root
// folder of the project, because a package.json there describes the whole project, and not a package.
PackageManifest::PackageManifest(const Text& sourceFile) {
  std::error_code error;
  auto folder = fs::absolute(sourceFile, error).lexically_normal().parent_path();

  auto isRootOfFileSystem = [&] { return folder == folder.root_path(); };
  while (!isRootOfFileSystem() && !IsProjectRoot(folder)) {
    auto manifestPath = folder / "package.json";
    if (fileExists(manifestPath)) {
      _manifest = readAnswer<Data>(readFile(manifestPath));  // null if the file is no valid JSON
      return;
    }
    folder = folder.parent_path();
  }
}

// Returns the numbers of the version: 1, 2 and 3 for "1.2.3".
List<int> PackageManifest::Version() const {
  Text version = OnlyDigitsAndPoints(_manifest ? _manifest->version : versionWithoutManifest);
  auto numbers = StringExtensions::ToInts(version, '.');

  auto partCount = std::ranges::count(version, '.') + 1;
  bool areAllNumbers = std::ssize(numbers) == partCount;  // false for "1..2", which has an empty part
  bool isVersion = areAllNumbers && numbers.size() >= 2 && numbers.size() <= 4;  // from "1.2" to "1.2.3.4"
  if (!isVersion) throw std::invalid_argument("No version: " + version);
  return numbers;
}

Text PackageManifest::Identity() const { return fmt::format("{} {}", DisplayName(), fmt::join(Version(), ".")); }

Text PackageManifest::ToString() const {
  if (!_manifest) return "No manifest data";
  return fmt::format("Data {{ name = {}, displayName = {}, version = {} }}", _manifest->name, _manifest->displayName,
                     _manifest->version);
}
}  // namespace Pellion
