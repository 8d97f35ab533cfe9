// Awaits things that are no Task: a condition, a barrier, or an operation of the engine that only has
// a function isDone(). A Pellion::AsyncAwaiter never throws. If the operation fails, the error is
// logged, and the result is T().
//
//   AsyncBarrier barrier;
//   barrier.Lock();
//   co_await barrier;                                   // until another flow calls barrier.Unlock()
//
//   auto request = make<ResourceRequest>("Settings/Tools");
//   Ptr<ToolSettings> settings = co_await ToTask<ToolSettings>(request);
#pragma once
#include <atomic>

#include "engine/content/content.h"
#include "game/publisher/operation_result.h"
#include "game/publisher/tasks/tasks.h"

namespace Pellion {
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

template <class T = void>
struct IAwaitable {
  virtual ~IAwaitable() = default;
  virtual AsyncAwaiter<T> GetAwaiter() const = 0;
  AsyncAwaiter<T> operator co_await() const { return GetAwaiter(); }
};

// Makes tasks wait while it is locked. Any thread may lock and unlock it. A waiting task checks the barrier about
// once in a frame. If the barrier is unlocked and locked again between two checks, the task continues to wait.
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

// The base of classes that wait until isDone() of an operation is true. A derived class then returns the result
// in GetResult(). Don't destroy the object while a task awaits it.
template <class Operation, class Result>
class AsyncOperationTask : public IAwaitable<Result> {
 public:
  explicit AsyncOperationTask(Ptr<Operation> operation) : _operation(std::move(operation)) {}

  AsyncAwaiter<Result> GetAwaiter() const override { return AsyncAwaiter<Result>(WaitForResult(this)); }

 protected:
  virtual Result GetResult(Operation& operation) const = 0;

 private:
  static Task<Result> WaitForResult(const AsyncOperationTask* self) {
    while (!self->_operation->isDone()) co_await nextFrame();
    co_return self->GetResult(*self->_operation);
  }

  Ptr<Operation> _operation;
};

// Begins to download a record of the game's content.
struct ResourceRequest {
  Text key;
  Ptr<ContentDownload> download = Content::current().download(key);

  bool isDone() const { return download->isDone(); }
};

// Returns the downloaded record, or null if there is no such content. Use ToTask() to create it.
template <class T>
class ResourceRequestTask : public AsyncOperationTask<ResourceRequest, Ptr<T>> {
 public:
  using AsyncOperationTask<ResourceRequest, Ptr<T>>::AsyncOperationTask;

 protected:
  Ptr<T> GetResult(ResourceRequest& request) const override {
    auto path = Content::current().file(request.key, ".json");
    if (path.empty()) path = resourceFile(request.key, ".json");         // content that is part of the game
    if (path.empty()) return nullptr;

    // If the file holds a record of another type, this throws, and the error is logged.
    auto record = make<T>();
    readData(readFile(path), *record, UnknownMembers::refused);
    return record;
  }
};

template <class T>
ResourceRequestTask<T> ToTask(Ptr<ResourceRequest> request) {
  return ResourceRequestTask<T>(std::move(request));
}

// A part of the program that must be initialised before it can be used.
template <class T = void>
struct IAsyncUnit {
  virtual ~IAsyncUnit() = default;
  virtual Task<OperationResult<T>> InitializeAsync(Cancellation token) = 0;
};
template <class T = void>
using IAsyncOperation = IAsyncUnit<T>;
}  // namespace Pellion
