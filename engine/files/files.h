// Files of the game: one folder that it writes to, and the resources that ship with it.
#pragma once
#include "engine/core/base.h"

// Saves, preferences, downloaded files: all of them lie in this folder. It is made when it isn't there.
// What an earlier run left unfinished is cleared away.
void setDataFolder(const Text& path);
const Text& dataFolder();
void removeLeftoversOf(const Text& path);                   // the same clearing away, for one file elsewhere

// The place of a file in the data folder; empty when the name isn't safe. Empty paths name no file anywhere below.
Text dataFile(std::string_view name);
// Names that come from the network may only have letters, digits, "_", "-" and "." (never two in a row).
bool isSafeFileName(std::string_view name);
// The same for every folder of a relative path.
bool isSafePath(std::string_view path);

// Whose a new file is: the player's alone, or everybody's who usually may read one; then it keeps the rights of the one
// it replaces.
enum class FileRights { own, usual };

bool fileExists(const Text& path);
int64_t fileSize(const Text& path);  // 0 when there is none
Text readFile(const Text& path);  // "" when there is none
// Afterwards it holds the old content or the new, never a part.
bool writeFile(const Text& path, std::string_view content, FileRights rights = FileRights::own);
bool moveFile(const Text& from, const Text& to);  // in place of what stands there
void removePath(const Text& path);  // a file, or a folder with all that is in it
List<Text> filesIn(const Text& folder, bool alsoBelow = false);  // their names or paths in alphabetical order

// A file that takes its place only once it is complete. Errors are logged.
class NewFile {
 public:
  explicit NewFile(const Text& path, FileRights rights = FileRights::own);
  NewFile(const NewFile&) = delete;
  ~NewFile();  // forgotten unless it was finished

  bool write(std::string_view part);
  // Puts it in its place: for good, even if the power fails at once. What can be fetched again needn't wait for that;
  // then a power cut may leave it broken, so it is checked when it is read.
  bool finish(bool forGood = true);

 private:
  bool fail(const char* what);

  Text path_, unfinished_;
  int file_ = -1;
};

// Where `content/` lies; found beside the program or above it unless it is set.
void setContentFolder(const Text& path);
const Text& contentFolder();

// The built-in resource of that name ("Settings/IconSetting", "Sounds/Click"), as a path; empty when there is none.
// Without an ending, any kind of resource counts.
Text resourceFile(std::string_view name, std::string_view ending = "");

// Where downloaded resources lie, under the same names as built-in ones would.
void addResourceFolder(const Text& folder);
// The built-in resource, or else the downloaded one.
Text anyResourceFile(std::string_view name, std::string_view ending);
// Another number whenever a resource has arrived: what was missing may be there now, what was downloaded may have
// changed.
unsigned resourceVersion();
void noteNewResource();
