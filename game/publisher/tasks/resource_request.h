// Downloads a record of the game's content, and waits for it:
//
//   auto request = make<ResourceRequest>("Settings/Tools");          // begins the download
//   Ptr<ToolSettings> settings = co_await ToTask<ToolSettings>(request);
#pragma once
#include "engine/content/content.h"
#include "game/publisher/tasks/awaiters.h"

namespace Pellion {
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

// Begins to download the file with this key from the game's content.
struct ResourceRequest {
  Text key;
  Ptr<ContentDownload> download = Content::current().download(key);

  bool isDone() const { return download->isDone(); }
};

// A task that waits for a ResourceRequest. It returns the downloaded record, or null if there is no such content.
// Create the task by ToTask().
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
}  // namespace Pellion
