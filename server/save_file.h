// The file that keeps the player between two runs of the server. Only one server at a time can use the file's
// folder. A damaged save is never deleted. All error messages are written for the player, who reads them on the
// terminal.
#pragma once
#include "engine/files/folder_lock.h"

class SaveFile {
 public:
  // An empty path means that nothing is saved. Throws std::runtime_error if another server uses the folder, or if
  // this user can't write there.
  explicit SaveFile(Text path);

  // Returns the text of the save, or nothing if there is no save yet. Throws std::runtime_error if this user can't
  // read the file.
  std::optional<Text> read() const;
  // Keeps a damaged save under another name, so that somebody can repair it.
  void setAside(const Text& why);
  // Writes the save. If this fails, the next call tries again. Only the first failure is logged.
  void write(const Text& text);

 private:
  Text path_;
  std::optional<FolderLock> lock_;
  Text written_;                           // what the file contains now
  bool isFailing_ = false;                 // the last write failed
};
