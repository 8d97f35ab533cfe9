// Writes the log to a file, until the LogFile is destroyed. When the file "log.txt" is full, it is renamed to
// "log.txt.old", and a new "log.txt" begins.
#pragma once
#include <fstream>

#include "engine/core/log.h"

class LogFile {
 public:
  explicit LogFile(Text path, int64_t mostBytes = 512 << 10);      // `mostBytes` is the size of a full file

 private:
  void write(Text line);

  Text path_;
  int64_t mostBytes_;
  int64_t size_;
  std::ofstream file_;
  std::shared_ptr<void> listening_;
};
