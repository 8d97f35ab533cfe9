// Folders, text files and XML files, for tools. A search that finds nothing says so in its result; wrong arguments and
// what the file system refuses are thrown. Patterns know "*" and "?".
#pragma once
#include "game/publisher/operation_result.h"

namespace pugi {
class xml_document;
}

namespace Pellion {
using Found = OperationResult<Text>;

struct DirectoryNotFound : std::runtime_error {
  using std::runtime_error::runtime_error;
};

namespace Directories {
// The folder that holds a matching folder, anywhere below `location`, or also below so many folders above it.
Found Find(const Text& location, const Text& pattern);
Found Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel);
// The target must be empty or missing, and not lie inside the source.
void Copy(const Text& source, const Text& target);
bool IsEmpty(const Text& path);                  // it is there, and holds nothing
bool IsEmpty(const Text& path, const List<Text>& excludeFileExtensions);       // no other file at any depth
void Delete(const Text& path);
void DeleteIfEmpty(const Text& path);
void DeleteIfEmpty(const List<Text>& paths);
void Create(const Text& path);
void Create(const List<Text>& paths);
}  // namespace Directories

namespace Files {
// The path of a matching file.
Found Find(const Text& location, const Text& pattern);
Found Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel);
Found FindInAssets(const Text& fileName);        // in the game's content
Found FindInPlugins(const Text& fileName);
void ReplaceAllText(const Text& path, const Text& text);           // makes its folder first
void ReplaceAllText(const Text& directoryPath, const Text& filename, const Text& text);
void WriteAllText(const Text& path, const Text& text);
}  // namespace Files

namespace Xml {
Ptr<pugi::xml_document> GetOrCreate(const Text& filePath);         // with its declaration, comments and instructions
Ptr<pugi::xml_document> Create(const Text& filePath);              // only its folder is made; the caller saves it
}  // namespace Xml
}  // namespace Pellion
