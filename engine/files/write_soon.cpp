#include "engine/files/write_soon.h"

#include <algorithm>
#include <condition_variable>
#include <cstdlib>
#include <future>
#include <mutex>
#include <set>

#include "engine/files/files.h"

namespace {
// Writes files on another thread, which ends when nothing is left to write.
class LateWriter {
 public:
  void add(const Text& path, Text content) {
    std::lock_guard lock(guard_);
    bool isThreadRunning = !waiting_.empty();      // writeAll() runs until the list is empty
    failed_.erase(path);
    waiting_[path] = std::make_shared<Text>(std::move(content));
    if (!isThreadRunning) thread_ = std::async(std::launch::async, [this] { writeAll(); });
  }

  // Waits until all files are written whose paths begin with this text.
  void await(std::string_view pathStart) {
    auto mustAwait = [&](const auto& file) { return file.first.starts_with(pathStart); };
    std::unique_lock lock(guard_);
    fileDone_.wait(lock, [&] { return std::ranges::none_of(waiting_, mustAwait); });
  }

  bool takeFailure(const Text& path) {
    std::lock_guard lock(guard_);
    return failed_.erase(path) > 0;
  }

 private:
  // Runs on the thread until the list is empty. The lock is released while a file is being written, so that
  // add() never waits for the disk.
  void writeAll() {
    std::unique_lock lock(guard_);
    while (!waiting_.empty()) {
      auto [path, content] = *waiting_.begin();
      lock.unlock();
      bool isWritten = write(path, *content);
      lock.lock();

      // While the file was written, add() may have set a newer content for it. The file then stays in the list,
      // and is written again.
      bool isLatestContent = waiting_[path] == content;
      if (isLatestContent) {
        waiting_.erase(path);
        if (!isWritten) failed_.insert(path);
      }
      fileDone_.notify_all();
    }
  }

  // Runs on the writing thread. writeFile() can't be used here, because it would wait for this thread, and so for
  // ever.
  static bool write(const Text& path, const Text& content) {
    NewFile file(path);
    return file.write(content) && file.finish();
  }

  std::mutex guard_;      // protects the members below
  std::condition_variable fileDone_;
  std::map<Text, std::shared_ptr<Text>> waiting_;      // the contents to write, by path
  std::set<Text> failed_;      // the paths of files that couldn't be written
  std::future<void> thread_;
};

LateWriter& lateWriter() {
  static auto* writer = new LateWriter;      // never destroyed, since files are still written when the program ends
  [[maybe_unused]] static int finishesAtExit = std::atexit([] { writer->await(""); });
  return *writer;
}
}  // namespace

void writeFileSoon(const Text& path, Text content) { lateWriter().add(path, std::move(content)); }
void awaitWriting(std::string_view path) { lateWriter().await(path); }
bool takeWritingFailure(const Text& path) { return lateWriter().takeFailure(path); }
