#include "engine/files/folder_lock.h"

#include <cerrno>
#include <cstring>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const Text& folder)
    : file_(open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
  if (file_ >= 0 && access(folder.c_str(), W_OK) == 0 && flock(file_, LOCK_EX | LOCK_NB) == 0) return;
  int error = errno;
  if (file_ >= 0) close(file_);
  if (error == EWOULDBLOCK) throw std::runtime_error("Another game is running in " + folder + ".");
  throw std::runtime_error("The folder " + folder + " can't be written: " + std::strerror(error) + ".");
}

FolderLock::~FolderLock() { close(file_); }
