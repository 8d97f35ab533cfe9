// Reads and writes files. There are two folders: the program writes only to its data folder, and `content/` holds
// the resources that ship with it.
//
//   writeFile(dataFile("save.json"), text);
//   Text text = readFile(dataFile("save.json"));
//   Text sound = readFile(anyResourceFile("Sounds/Click", ".ogg"));
#pragma once
#include "engine/core/base.h"

// ---- The data folder, for saves, preferences and downloaded files

// Makes this folder the data folder, and creates it if it doesn't exist. Also removes unfinished files that an
// earlier run has left there.
void setDataFolder(const Text& path);
const Text& dataFolder();

// Returns the path of a file in the data folder, or an empty text if `name` isn't a safe path. All functions
// below treat an empty path as a file that doesn't exist.
Text dataFile(std::string_view name);
// Returns whether a name has only letters, digits, "_", "-" and ".", and never two dots in a row. Check each name
// that comes from the network before it becomes part of a path.
bool isSafeFileName(std::string_view name);
// Returns whether each part of a relative path, such as "Prefabs/Map/tower.xml", is a safe file name.
bool isSafePath(std::string_view path);

// ---- Reading and writing, in any folder

// Who may read a new file.
enum class FileRights {
  own,    // only the user that runs the program
  usual,  // what the system allows for new files; a file that is replaced keeps its rights
};

bool fileExists(const Text& path);
int64_t fileSize(const Text& path);  // 0 if there is no such file
Text readFile(const Text& path);     // "" if there is no such file
// Writes a whole file. If that fails, the file keeps its old content, and the result is false.
bool writeFile(const Text& path, std::string_view content, FileRights rights = FileRights::own);
bool moveFile(const Text& from, const Text& to);  // replaces a file that is already there
void removePath(const Text& path);                // a file, or a folder with all that is in it
// Returns the files in a folder, in alphabetical order. With `alsoBelow`, files in subfolders are
// included as "folder/name".
List<Text> filesIn(const Text& folder, bool alsoBelow = false);
// Removes unfinished copies of one file that earlier runs have left beside it.
void removeLeftoversOf(const Text& path);

// Writes a file in parts. The file appears at its path only when finish() has succeeded. Errors are logged.
//
//   NewFile file(path);
//   if (file.write(first) && file.write(second)) file.finish();
class NewFile {
 public:
  explicit NewFile(const Text& path, FileRights rights = FileRights::own);
  NewFile(const NewFile&) = delete;
  ~NewFile();  // removes the written parts, unless the file is finished

  bool write(std::string_view part);
  // Completes the file, so that it appears at its path. With `waitsForDisk`, first waits until the disk has stored
  // the file, so that it survives a power cut. Pass false for a file that can be downloaded again if it is damaged.
  bool finish(bool waitsForDisk = true);

 private:
  bool fail(const char* what);

  Text path_;
  Text unfinished_;  // where the parts are written: "save.json.1234-5.tmp"
  int file_ = -1;    // the descriptor of the open file, or -1 when the file is finished or writing has failed
};

// ---- Resources: pictures, sounds, templates and settings

// Returns the folder `content/`. If setContentFolder() hasn't set it, searches for it in the working folder, beside
// the program, and in all folders above these two.
const Text& contentFolder();
void setContentFolder(const Text& path);

// Returns the path of a resource that ships with the program, or an empty text if there is none. Without an ending,
// finds any kind of resource: resourceFile("Settings/IconSetting").
Text resourceFile(std::string_view name, std::string_view ending = "");
// Returns the path of a resource that ships with the program or has been downloaded, or an empty text if there is
// none: anyResourceFile("Sounds/Click", ".ogg"). If there are both, returns the one that ships with the program.
Text anyResourceFile(std::string_view name, std::string_view ending);
// Adds a folder with downloaded resources, which anyResourceFile() then searches, too.
void addResourceFolder(const Text& folder);

// Returns a number that changes whenever a resource has been downloaded. If the number differs from the one that you
// have seen before, look again for resources that were missing.
unsigned resourceVersion();
void noteNewResource();  // changes resourceVersion()
