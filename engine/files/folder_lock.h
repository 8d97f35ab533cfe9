// Claims a folder for this process for as long as it lives: two games on one save would overwrite each other.
#pragma once
#include "engine/core/base.h"

class FolderLock {
 public:
  // Throws, with words for a person, when the folder can't be written or another process has it.
  explicit FolderLock(const Text& folder);
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

 private:
  int file_;
};
