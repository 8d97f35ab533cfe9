// Locks a folder for this process, until the FolderLock is destroyed. Two games with the same folder would
// overwrite each other's saves.
#pragma once
#include "engine/core/base.h"

class FolderLock {
 public:
  // Throws std::runtime_error if another process has locked the folder, or if the folder can't be written. Its text
  // can be shown to the player.
  explicit FolderLock(const Text& folder);
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

 private:
  int file_;
};
