// Lets a flow wait for what is no task: a barrier, or an operation of the engine. Such a wait never throws.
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
  // Ends once the condition answers false.
  explicit AsyncAwaiter(Tasks::Condition waiter)
    requires std::is_void_v<T>
      : AsyncAwaiter(Tasks::WaitWhile(std::move(waiter))) {}

  bool IsCompleted() const { return _task.isDone(); }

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

// Who awaits it goes on once it is found unlocked. Any thread may lock and unlock it.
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

// An operation that only says whether it is done, and what is made of it then. It must outlive those who await it.
template <class Operation, class Result>
class AsyncOperationTask : public IAwaitable<Result> {
 public:
  explicit AsyncOperationTask(Ptr<Operation> operation) : _operation(std::move(operation)) {}

  AsyncAwaiter<Result> GetAwaiter() const override {
    return AsyncAwaiter<Result>([](this auto, const AsyncOperationTask* task) -> Task<Result> {
      while (!task->_operation->isDone()) co_await nextFrame();
      co_return task->GetResult(*task->_operation);
    }(this));
  }

 protected:
  virtual Result GetResult(Operation& operation) const = 0;

 private:
  Ptr<Operation> _operation;
};

// The load of a record from the game's content.
struct ResourceRequest {
  Text key;
  Ptr<ContentDownload> download = Content::current().download(key);

  bool isDone() const { return download->isDone(); }
};

// Its record; none when there is nothing to load, or something of another type, which is logged.
template <class T>
class ResourceRequestTask : public AsyncOperationTask<ResourceRequest, Ptr<T>> {
 public:
  using AsyncOperationTask<ResourceRequest, Ptr<T>>::AsyncOperationTask;

 protected:
  Ptr<T> GetResult(ResourceRequest& request) const override {
    auto path = Content::current().file(request.key, ".json");
    if (path.empty()) path = resourceFile(request.key, ".json");
    if (path.empty()) return nullptr;
    auto asset = make<T>();
    readData(readFile(path), *asset, UnknownMembers::refused);
    return asset;
  }
};

template <class T>
ResourceRequestTask<T> ToTask(Ptr<ResourceRequest> request) {
  return ResourceRequestTask<T>(std::move(request));
}

// What has to be set up before it can be used.
template <class T = void>
struct IAsyncUnit {
  virtual ~IAsyncUnit() = default;
  virtual Task<OperationResult<T>> InitializeAsync(Cancellation token) = 0;
};
template <class T = void>
using IAsyncOperation = IAsyncUnit<T>;
}  // namespace Pellion
