#include "engine/files/log_file.h"

#include <cstdio>

#include "engine/files/files.h"

LogFile::LogFile(Text path, int64_t mostBytes)
    : path_(std::move(path)), mostBytes_(mostBytes), size_(fileSize(path_)), file_(path_, std::ios::app) {
  listening_ = listenToLog([this](LogLevel level, const Text& line) { write(prefixOf(level) + line); });
}

// Appends a line to the file. This function must not log anything, because it is called for each logged line.
void LogFile::write(Text line) {
  auto longestLine = static_cast<size_t>(mostBytes_ / 8);      // so that one line can't fill the file
  if (line.size() > longestLine) line.resize(longestLine);

  auto length = std::ssize(line) + 1;      // with the line break
  bool isFull = size_ + length > mostBytes_;
  if (isFull) {
    std::rename(path_.c_str(), (path_ + ".old").c_str());
    file_ = std::ofstream(path_);
    size_ = 0;
  }

  file_ << line << std::endl;      // writes at once, so that the line isn't lost if the program crashes
  size_ += length;
}
