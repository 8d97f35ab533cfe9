// A task is a function that can wait without holding up the frame:
//
//   Task<int> Shop::Buy(Text key) {
//     co_await seconds(0.3);                      // the game continues during this time
//     co_return 5;
//   }
//
//   int count = co_await shop->Buy("coins");      // in another task: waits for the result
//   run(shop->Buy("coins"));                      // anywhere: starts the task and doesn't wait for it
//   start(Blink());                               // in a component: stops the task when the component is hidden
//
// A call runs the task at once, up to the first `co_await` that has to wait. If the task throws an exception, the
// task that awaits it gets the exception. If no task awaits it, the exception is logged. If the task is a member
// function, it can use the fields of its object until it has ended, even if the object is destroyed meanwhile.
//
// Pass parameters by value, because the task may still need them when the caller has ended. For the same reason,
// write a lambda that waits as `[x](this auto) -> Task<> { … }`: this copies `x` into the task.
#pragma once
#include "engine/task/frame.h"

template <class T>
class [[nodiscard]] Task {
 public:
  using promise_type = task::Promise<T>;

  explicit Task(promise_type& promise) : promise_(&promise) {}
  Task(Task&& other) noexcept : promise_(std::exchange(other.promise_, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(promise_, other.promise_);
    return *this;
  }
  // If the task is still running, it continues without its Task object.
  ~Task() {
    if (promise_) task::Frame::drop(*promise_);
  }

  bool isDone() const { return !promise_ || promise_->isDone; }

  // `co_await task` calls the three functions below.
  bool await_ready() const { return promise_->isDone; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> handle) {
    promise_->waiter = &handle.promise();
  }
  T await_resume() {
    auto error = std::exchange(promise_->error, nullptr);
    if (error) std::rethrow_exception(error);
    if constexpr (!std::is_void_v<T>) return std::move(*promise_->value);
  }

 private:
  friend class Routine;
  promise_type* promise_;
};

// Lets a task continue by itself, without waiting for it. The task continues even if the screen that has started it
// is closed. If it must stop then, use Component::start() instead.
template <class T>
void run(Task<T> task) {
  (void)task;  // the task has started already, and continues when this object is destroyed
}

// Returns a task that has already ended with this value. Use it in a function that must return a Task but needn't
// wait.
template <class T>
Task<T> ready(T value) {
  co_return value;
}

// Waits until all tasks have ended. If some have failed, it then throws the first error in the order of the list.
// If the task that calls all() is stopped, it stops all tasks of the list.
Task<> all(List<Task<>> tasks);
template <class... Tasks>
Task<> all(Task<> first, Tasks... rest) {
  List<Task<>> tasks;
  tasks.push_back(std::move(first));
  (tasks.push_back(std::move(rest)), ...);
  return all(std::move(tasks));
}

// Makes a task of anything that can be awaited, such as a Command or `seconds(3)`. The task has no result.
template <class Awaited>
Task<> asTask(Awaited awaited) {
  co_await awaited;
}

// Waits until one of the tasks has ended, and returns its index or throws its error. The other tasks continue. If
// the task that calls whenAny() is stopped while it waits, it stops all tasks of the list.
//
//   bool isLate = co_await whenAny(loaded, realSeconds(3)) == 1;
Task<size_t> whenAny(List<Task<>> tasks);
template <class First, class Second, class... Rest>
Task<size_t> whenAny(First first, Second second, Rest... rest) {
  List<Task<>> tasks;
  tasks.push_back(asTask(std::move(first)));
  tasks.push_back(asTask(std::move(second)));
  (tasks.push_back(asTask(std::move(rest))), ...);
  return whenAny(std::move(tasks));
}

// Controls a task, so that it can be stopped. Component::start() returns a Routine. Its copies control the same task.
class Routine {
 public:
  Routine() = default;
  explicit Routine(Task<> task);

  // Destroys the task with its local variables. If the task itself calls this, it
  // still runs up to its next co_await.
  void stop();
  bool isRunning() const;

  // Waits until the task has ended or has been stopped.
  Task<> ended() const;

 private:
  std::shared_ptr<task::RoutineState> state_;
};

// get_return_object() is defined here, because it needs the complete class Task.
template <class T>
Task<T> task::Promise<T>::get_return_object() {
  handle = std::coroutine_handle<Promise>::from_promise(*this);
  return Task<T>(*this);
}
inline Task<void> task::Promise<void>::get_return_object() {
  handle = std::coroutine_handle<Promise>::from_promise(*this);
  return Task<void>(*this);
}
