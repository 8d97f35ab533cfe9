// Finds, copies and writes files and folders, for tools:
//
//   OperationResult<Text> found = Files::Find(folder, "*.apk");
//
// In a pattern, "*" stands for any text and "?" for one letter. If a search finds nothing, its result is a
// Failure. Wrong arguments and errors of the file system are thrown as exceptions.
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
// Searches below `location`, at any depth, for a folder whose name matches. In spite of its name, this function
// returns the folder that contains the found one: "/builds" if it finds "/builds/nightly".
Found Find(const Text& location, const Text& pattern);
// If there is no match below `location`, this searches the folder above it, then the next one above, and so on.
// With a `searchUpwardsLevel` of 2, it searches `location` and the two folders above it.
Found Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel);

// Copies a folder with all its contents. The target must be missing or empty, and must not be inside the source.
void Copy(const Text& source, const Text& target);

// Returns whether the folder exists and is empty.
bool IsEmpty(const Text& path);
// Returns whether there are no files in the folder and its subfolders. Ignores files with one of these extensions.
// Throws DirectoryNotFound if the folder doesn't exist.
bool IsEmpty(const Text& path, const List<Text>& excludeFileExtensions);

void Delete(const Text& path);
void DeleteIfEmpty(const Text& path);
void DeleteIfEmpty(const List<Text>& paths);
void Create(const Text& path);
void Create(const List<Text>& paths);
}  // namespace Directories

namespace Files {
// Search below `location`, at any depth, for a file whose name matches, and return the path of the file. The second
// function also searches the folders above `location`, up to `searchUpwardsLevel` of them.
Found Find(const Text& location, const Text& pattern);
Found Find(const Text& location, const Text& pattern, unsigned searchUpwardsLevel);
Found FindInAssets(const Text& fileName);        // in the folder with the game's content
Found FindInPlugins(const Text& fileName);       // in its subfolder "Plugins"

// All of these functions replace the file if it exists already.
void WriteAllText(const Text& path, const Text& text);           // the folder must exist
void ReplaceAllText(const Text& path, const Text& text);         // creates the folder if necessary
void ReplaceAllText(const Text& directoryPath, const Text& filename, const Text& text);
}  // namespace Files

namespace Xml {
// Reads the file completely, with its declaration, comments and processing instructions. If the file doesn't
// exist, returns an empty document, like Create().
Ptr<pugi::xml_document> GetOrCreate(const Text& filePath);

// Returns an empty document, and creates the folder for the file. The caller has to save the document.
Ptr<pugi::xml_document> Create(const Text& filePath);
}  // namespace Xml
}  // namespace Pellion
