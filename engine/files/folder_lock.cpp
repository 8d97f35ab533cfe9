#include "engine/files/folder_lock.h"

#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const Text& folder)
    : file_(open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
  // An earlier run may have left the lock file. Then open() succeeds even if the folder can't be written.
  bool canWriteFolder = file_ >= 0 && access(folder.c_str(), W_OK) == 0;
  bool isLocked = canWriteFolder && flock(file_, LOCK_EX | LOCK_NB) == 0;
  if (isLocked) return;

  int error = errno;      // close() may change it
  if (file_ >= 0) close(file_);
  if (error == EWOULDBLOCK) throw std::runtime_error("Another game is running in " + folder + ".");
  throw std::runtime_error("The folder " + folder + " can't be written: " + std::strerror(error) + ".");
}

// Closing the file also releases the lock.
FolderLock::~FolderLock() { close(file_); }
