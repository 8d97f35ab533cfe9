#include "engine/device/processor.h"

#include <atomic>
#include <condition_variable>
#include <ctime>
#include <thread>

namespace {
constexpr unsigned mostThreads = 6;
constexpr size_t leastShared = 4;            // for less, waking the others takes longer than the work

struct Job {
  const std::function<void(size_t)>& work;   // outlives all that is left to do
  std::vector<std::atomic<bool>> isDone;
  std::vector<std::exception_ptr> failures = std::vector<std::exception_ptr>(isDone.size());
  std::atomic<size_t> next = 0;

  bool doNext() {
    size_t own = next++;
    if (own >= isDone.size()) return false;
    try {
      work(own);
    } catch (...) {
      failures[own] = std::current_exception();
    }
    isDone[own] = true;
    return true;
  }

  void waitFor(size_t piece) {
    while (!isDone[piece])
      if (!doNext()) std::this_thread::yield();
  }
};

class WorkerPool {
 public:
  WorkerPool() {
    for (unsigned i = 1; i < std::min(std::thread::hardware_concurrency(), mostThreads); ++i)
      std::thread([this] { serve(); }).detach();
  }

  void offer(std::shared_ptr<Job> job) {
    std::unique_lock lock(mutex_);
    job_ = std::move(job);
    lock.unlock();
    offered_.notify_all();
  }

 private:
  void serve() {
    for (std::shared_ptr<Job> job;;) {
      std::unique_lock lock(mutex_);
      offered_.wait(lock, [&] { return job_ != job; });
      job = job_;
      lock.unlock();
      while (job->doNext()) {
      }
    }
  }

  std::mutex mutex_;
  std::condition_variable offered_;
  std::shared_ptr<Job> job_;
};
}  // namespace

double usedMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& take) {
  if (count == 0) return;
  auto job = std::shared_ptr<Job>(new Job{work, std::vector<std::atomic<bool>>(count)});
  if (count >= leastShared) {
    static auto* pool = new WorkerPool;            // lives as long as the process
    pool->offer(job);
  }
  try {
    for (size_t i = 0; i < count; ++i) {
      job->waitFor(i);
      if (job->failures[i]) std::rethrow_exception(job->failures[i]);
      take(i);
    }
  } catch (...) {
    for (size_t i = 0; i < count; ++i) job->waitFor(i);      // the others still work on what belongs to the caller
    throw;
  }
}
