#include "engine/files/write_soon.h"

#include <algorithm>
#include <condition_variable>
#include <cstdlib>
#include <future>
#include <mutex>
#include <set>

#include "engine/files/files.h"

namespace {
// Writes on a thread of its own, which lives only while there is something to write.
class LateWriter {
 public:
  void add(const Text& path, Text content) {
    std::lock_guard lock(guard_);
    bool isIdle = waiting_.empty();
    failed_.erase(path);
    waiting_[path] = std::make_shared<Text>(std::move(content));
    if (isIdle) worker_ = std::async(std::launch::async, [this] { writeAll(); });
  }

  void await(std::string_view beginning) {
    auto isMeant = [&](const auto& file) { return file.first.starts_with(beginning); };
    std::unique_lock lock(guard_);
    written_.wait(lock, [&] { return std::ranges::none_of(waiting_, isMeant); });
  }

  bool takeFailure(const Text& path) {
    std::lock_guard lock(guard_);
    return failed_.erase(path) > 0;
  }

 private:
  void writeAll() {
    for (std::unique_lock lock(guard_); !waiting_.empty(); written_.notify_all()) {
      auto [path, content] = *waiting_.begin();
      lock.unlock();
      bool isWritten = false;
      if (NewFile file(path); file.write(*content)) isWritten = file.finish();
      lock.lock();
      if (waiting_[path] != content) continue;
      waiting_.erase(path);
      if (!isWritten) failed_.insert(path);
    }
  }

  std::mutex guard_;
  std::condition_variable written_;
  std::map<Text, std::shared_ptr<Text>> waiting_;
  std::set<Text> failed_;
  std::future<void> worker_;
};

LateWriter& lateWriter() {
  static auto* writer = new LateWriter;    // still needed when the process ends
  [[maybe_unused]] static int finishesAtExit = std::atexit([] { writer->await(""); });
  return *writer;
}
}  // namespace

void writeFileSoon(const Text& path, Text content) { lateWriter().add(path, std::move(content)); }
void awaitWriting(std::string_view path) { lateWriter().await(path); }
bool takeWritingFailure(const Text& path) { return lateWriter().takeFailure(path); }
