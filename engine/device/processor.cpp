#include "engine/device/processor.h"

#include <atomic>
#include <condition_variable>
#include <ctime>
#include <memory>
#include <system_error>
#include <thread>

#include <pthread.h>

namespace {
constexpr unsigned mostThreads = 6;      // including the one that calls workTogether

// The work of one call of workTogether. Several threads take pieces of it until none is left.
struct Job {
  const std::function<void(size_t)>& work;      // belongs to the caller, who waits until all pieces are done
  std::vector<std::atomic<bool>> isDone;
  std::vector<std::exception_ptr> failures;
  std::atomic<size_t> next = 0;                 // the first piece that no thread has begun

  Job(const std::function<void(size_t)>& work, size_t pieceCount)
      : work(work), isDone(pieceCount), failures(pieceCount) {}

  // Does the next piece of the work. Returns false if no piece is left.
  bool doNext() {
    size_t piece = next++;
    if (piece >= isDone.size()) return false;

    try {
      work(piece);
    } catch (...) {
      failures[piece] = std::current_exception();
    }
    isDone[piece] = true;
    return true;
  }

  // Returns when this piece is done. Until then, does other pieces. If none is left, another thread is still
  // working on this piece, so this thread waits.
  void workUntilDone(size_t piece) {
    while (!isDone[piece]) {
      bool hasWorked = doNext();
      if (!hasWorked) std::this_thread::yield();
    }
  }
};

// Threads that sleep until they are offered a job. They live as long as the process.
class WorkerPool {
 public:
  WorkerPool() {
    unsigned threadCount = std::min(std::thread::hardware_concurrency(), mostThreads);
    for (unsigned i = 1; i < threadCount; ++i) std::thread([this] { serve(); }).detach();
  }

  void offer(std::shared_ptr<Job> job) {
    std::unique_lock lock(mutex_);
    job_ = std::move(job);
    lock.unlock();
    offered_.notify_all();
  }

 private:
  // Runs on each thread: waits for a new job, and does pieces of it until none is left.
  void serve() {
    std::shared_ptr<Job> job;
    while (true) {
      std::unique_lock lock(mutex_);
      offered_.wait(lock, [&] { return job_ != job; });
      job = job_;
      lock.unlock();

      bool hasMore = true;
      while (hasMore) hasMore = job->doNext();
    }
  }

  std::mutex mutex_;
  std::condition_variable offered_;
  std::shared_ptr<Job> job_;      // the latest one
};

// The first function of a thread that startThread() has started. Takes over `work`, a std::function<void()>.
void* runOnThread(void* work) {
  std::unique_ptr<std::function<void()>> owned(static_cast<std::function<void()>*>(work));
  (*owned)();
  return nullptr;
}
}  // namespace

double threadCpuMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// The thread is detached from its start on. With std::thread::detach(), a thread that ends at once could free its
// memory while detach() still reads it.
void startThread(std::function<void()> work) {
  auto owned = std::make_unique<std::function<void()>>(std::move(work));

  pthread_attr_t attributes;
  pthread_attr_init(&attributes);
  pthread_attr_setdetachstate(&attributes, PTHREAD_CREATE_DETACHED);
  pthread_t thread;
  int error = pthread_create(&thread, &attributes, runOnThread, owned.get());
  pthread_attr_destroy(&attributes);

  if (error) throw std::system_error(error, std::generic_category(), "can't start a thread");
  owned.release();  // now it belongs to the thread
}

// Divides the work into pieces, which several threads do at the same time: work(0), work(1) and so on. This thread
// helps them. It also calls useResult(i) for each finished piece, always in the order 0, 1, 2.
void workTogether(size_t count, const std::function<void(size_t)>& work, const std::function<void(size_t)>& useResult) {
  if (count == 0) return;

  auto job = std::make_shared<Job>(work, count);

  constexpr size_t fewestForThreads = 4;  // for fewer pieces, waking the other threads takes longer than the work
  if (count >= fewestForThreads) {
    static auto* pool = new WorkerPool;  // never deleted, because its threads use it until the program ends
    pool->offer(job);
  }

  try {
    for (size_t i = 0; i < count; ++i) {
      job->workUntilDone(i);
      if (job->failures[i]) std::rethrow_exception(job->failures[i]);
      useResult(i);
    }
  } catch (...) {
    // The other threads can't be stopped, and `work` uses variables of the caller. So this function must not return
    // before all pieces are done.
    for (size_t i = 0; i < count; ++i) job->workUntilDone(i);
    throw;
  }
}
