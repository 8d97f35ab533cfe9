// AsyncBarrier makes tasks wait until another part of the program lets them continue:
//
//   AsyncBarrier barrier;
//   barrier.Lock();
//   co_await barrier;                                   // continues after barrier.Unlock()
//
// To write another class whose objects can be awaited, derive it from IAwaitable.
#pragma once
#include <atomic>

#include "game/publisher/tasks/tasks.h"

namespace Pellion {
// Makes co_await wait until a task has ended. If the task fails, the error is logged, and co_await returns T(). You
// only need this class to write a class of your own that can be awaited: derive that class from IAwaitable, and let
// its function GetAwaiter() return an AsyncAwaiter.
template <class T = void>
class AsyncAwaiter {
 public:
  explicit AsyncAwaiter(Task<T> task) : _task(Tasks::Catch(std::move(task))) {}
  // Waits while the condition is true.
  explicit AsyncAwaiter(Tasks::Condition waiter)
    requires std::is_void_v<T>
      : AsyncAwaiter(Tasks::WaitWhile(std::move(waiter))) {}

  bool IsCompleted() const { return _task.isDone(); }

  // co_await calls the functions below.
  bool await_ready() const { return IsCompleted(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> continuation) {
    _task.await_suspend(continuation);
  }
  T await_resume() { return _task.await_resume(); }

 private:
  Task<T> _task;
};

// The base of classes whose objects can be awaited: `co_await barrier`.
template <class T = void>
struct IAwaitable {
  virtual ~IAwaitable() = default;
  virtual AsyncAwaiter<T> GetAwaiter() const = 0;
  AsyncAwaiter<T> operator co_await() const { return GetAwaiter(); }
};

// A barrier makes tasks wait while it is locked. Any thread may lock and unlock the barrier. A waiting task checks
// the barrier about once in a frame. If the barrier is unlocked and locked again between two checks, the task
// continues to wait.
class AsyncBarrier : public IAwaitable<> {
 public:
  bool IsLocked() const { return *_isLocked; }
  void Lock() { *_isLocked = true; }
  void Unlock() { *_isLocked = false; }

  AsyncAwaiter<> GetAwaiter() const override {
    return AsyncAwaiter<>([isLocked = _isLocked] { return isLocked->load(); });
  }

 private:
  Ptr<std::atomic<bool>> _isLocked = make<std::atomic<bool>>(false);
};
}  // namespace Pellion
