// The "package.json" of the package that a source file belongs to, so that its code can tell its own name and version.
// Without one everything has its default.
#pragma once
#include "engine/core/type.h"
#include "game/publisher/files/paths.h"

namespace Pellion {
class PackageManifest {
 public:
  explicit PackageManifest(const Text& sourceFile);
  explicit PackageManifest(std::source_location caller = std::source_location::current())
      : PackageManifest(Text(caller.file_name())) {}

  Text Name() const { return _manifest ? _manifest->name : "Undefined"; }
  Text DisplayName() const { return _manifest ? _manifest->displayName : Name(); }
  List<int> Version() const;                     // two to four numbers, else it throws
  Text Identity() const;                         // "Common tools 2.25.0"
  Text ToString() const;

  static bool IsProjectRoot(const Text& path);

 private:
  struct Data {
    RECORD(Data);
    FIELD(name, Text);
    FIELD(displayName, Text);
    FIELD(version, Text);
  };

  Ptr<Data> _manifest;
};
}  // namespace Pellion
