// PackageManifest reads the "package.json" of the package that a source file belongs to. So code can tell the name
// and the version of its own package:
//
//   Log(PackageManifest().Identity());            // "Common tools 2.25.0"
//
// If there is no such file, the functions return defaults.
#pragma once
#include "engine/core/type.h"
#include "game/publisher/files/paths.h"

namespace Pellion {
class PackageManifest {
 public:
  // Searches for package.json in the folder of the source file, and then in the folders above it. The root folder
  // of the project doesn't count.
  explicit PackageManifest(const Text& sourceFile);
  // Reads the manifest of the package that contains the calling source file.
  explicit PackageManifest(std::source_location caller = std::source_location::current())
      : PackageManifest(Text(caller.file_name())) {}

  Text Name() const { return _manifest ? _manifest->name : "Undefined"; }
  Text DisplayName() const { return _manifest ? _manifest->displayName : Name(); }
  // Returns two to four numbers. Throws std::invalid_argument if the version has another form.
  List<int> Version() const;
  Text Identity() const;                 // the display name and the version
  Text ToString() const;                 // all fields, for the log

  // A folder is the root of a project if it contains "Assets" or "Packages".
  static bool IsProjectRoot(const Text& path);

 private:
  struct Data {
    RECORD(Data);
    FIELD(name, Text);
    FIELD(displayName, Text);
    FIELD(version, Text);
  };

  Ptr<Data> _manifest;                   // null if there is no file, or if it can't be read
};
}  // namespace Pellion
