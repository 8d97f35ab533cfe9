// The file that keeps the player between two runs. Only one server can use the file's folder at a time. A damaged
// save is never deleted. All error messages are written for the player, who reads them on the terminal.
#pragma once
#include "engine/files/folder_lock.h"

class SaveFile {
 public:
  // An empty path means that nothing is saved. Throws std::runtime_error if another server uses the folder, or if
  // this user can't write there.
  explicit SaveFile(Text path);

  // Returns nothing if there is no save yet. Throws std::runtime_error if this user can't read the file.
  std::optional<Text> read() const;
  // Keeps a damaged save under another name, so that somebody can repair it.
  void setAside(const Text& why);
  // Writes the save. If that fails, it is logged once, and the next call tries again.
  void write(const Text& text);

 private:
  Text path_;
  std::optional<FolderLock> lock_;
  Text written_;                           // what the file contains now
  bool isFailing_ = false;                 // the last write failed
};
