// Writes the log to a file for as long as it lives. A full file makes way for a new one, and is kept beside it as
// "….old".
#pragma once
#include <fstream>

#include "engine/core/log.h"

class LogFile {
 public:
  explicit LogFile(Text path, int64_t mostBytes = 512 << 10);

 private:
  void write(Text line);

  Text path_;
  int64_t mostBytes_, size_;
  std::ofstream file_;
  std::shared_ptr<void> listening_;
};
