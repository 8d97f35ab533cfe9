#include "engine/files/log_file.h"

#include <cstdio>

#include "engine/files/files.h"

LogFile::LogFile(Text path, int64_t mostBytes)
    : path_(std::move(path)), mostBytes_(mostBytes), size_(fileSize(path_)), file_(path_, std::ios::app) {
  listening_ = listenToLog([this](LogLevel level, const Text& line) { write(markOf(level) + line); });
}

// Nothing in here may log.
void LogFile::write(Text line) {
  line.resize(std::min(line.size(), static_cast<size_t>(mostBytes_ / 8)));
  auto length = std::ssize(line) + 1;
  if (size_ + length > mostBytes_) {
    std::rename(path_.c_str(), (path_ + ".old").c_str());
    file_ = std::ofstream(path_);
    size_ = 0;
  }
  file_ << line << std::endl;
  size_ += length;
}
