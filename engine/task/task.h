// Tasks: functions that wait without holding up the frame.
//
//   Task<int> Shop::buy(Text key) { co_await seconds(0.3); co_return 5; }
//
// A task runs at once, up to its first real wait; awaiting what is already done goes on in the same call. Its object's
// memory stays as long as it runs. A flow that must finish whatever happens to its screen is started with `run(task)`;
// one that belongs to a component with the component's `start(task)`. What nobody awaits logs its error and ends alone.
// Parameters are passed by value; a waiting lambda is written `[x](this auto) -> Task<> { … }`.
#pragma once
#include <coroutine>
#include <exception>

#include "engine/core/object.h"

template <class T = void>
class Task;
class Routine;

namespace task {
struct RoutineState;

// What every running task has, whatever it returns.
struct Frame {
  Keep<Object> keeper;  // the object whose member the task is
  std::coroutine_handle<> handle;
  Frame* waiter = nullptr;  // the task that awaits this one
  std::shared_ptr<RoutineState> routine;  // on the outermost task of a component's routine
  std::exception_ptr error;
  bool done = false;
  bool held = true;  // a Task object still refers to it

  Frame() = default;
  template <class First, class... Rest>
  explicit Frame(First& first, Rest&...) {
    if constexpr (std::is_base_of_v<Object, std::remove_cv_t<First>>)
      keeper = Keep<Object>(const_cast<std::remove_cv_t<First>*>(&first));
  }

  struct Final {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> handle) noexcept {
      return finish(handle.promise());
    }
    void await_resume() noexcept {}
  };
  std::suspend_never initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  static std::coroutine_handle<> finish(Frame& frame) noexcept;
  static void drop(Frame& frame) noexcept;  // its Task object ends
};

template <class T>
struct Promise : Frame {
  using Frame::Frame;
  std::optional<T> value;
  Task<T> get_return_object();
  template <class U = T>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
};
template <>
struct Promise<void> : Frame {
  using Frame::Frame;
  Task<void> get_return_object();
  void return_void() {}
};

// The only place where a waiting task goes on.
void resume(Frame& frame);

// A place in a queue of waiting tasks; leaves it by itself when its task is stopped.
struct Waiter {
  Waiter* before = this;
  Waiter* after = this;
  Frame* frame = nullptr;
  double due = 0;

  Waiter() = default;
  Waiter(const Waiter&) = delete;
  ~Waiter() { leave(); }
  void leave() {
    before->after = after;
    after->before = before;
    before = after = this;
  }
  void joinBefore(Waiter& place) {
    before = place.before;
    after = &place;
    place.before->after = this;
    place.before = this;
  }
  bool alone() const { return after == this; }
};

class Queue {
 public:
  void join(Waiter& waiter) { waiter.joinBefore(list_); }
  void joinByTime(Waiter& waiter);  // the earliest first
  void resumeAll();  // who joins meanwhile waits for the next time
  void resumeDue(double now);
  bool empty() const { return list_.alone(); }

 private:
  Waiter list_;
};

// Awaits a queue: `co_await Wait(queue)`.
struct Wait : Waiter {
  Queue* queue;
  bool byTime = false;
  explicit Wait(Queue& queue) : queue(&queue) {}
  Wait(Queue& queue, double due) : queue(&queue), byTime(true) { this->due = due; }
  Wait(Wait&& other) noexcept : queue(other.queue), byTime(other.byTime) { due = other.due; }
  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> handle) {
    frame = &handle.promise();
    byTime ? queue->joinByTime(*this) : queue->join(*this);
  }
  void await_resume() const {}
};

template <class T>
concept Complete = requires { sizeof(T); };
template <class T>
concept WaitingLambda = requires { &T::template operator()<T>; };
template <class T>
constexpr bool byValue = !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;

template <class First>
constexpr bool mayComeFirst() {
  using T = std::remove_cvref_t<First>;
  if constexpr (!Complete<T>) return false;
  else if constexpr (WaitingLambda<T>) return !std::is_reference_v<First>;
  else return byValue<First> || std::is_base_of_v<Object, T>;
}
}  // namespace task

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
  ~Task() {
    if (promise_) task::Frame::drop(*promise_);
  }

  bool isDone() const { return !promise_ || promise_->done; }

  bool await_ready() const { return promise_->done; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> handle) {
    promise_->waiter = &handle.promise();
  }
  T await_resume() {
    if (auto error = std::exchange(promise_->error, nullptr)) std::rethrow_exception(error);
    if constexpr (!std::is_void_v<T>) return std::move(*promise_->value);
  }

 private:
  friend class Routine;
  promise_type* promise_;
};

template <class T>
Task<T> task::Promise<T>::get_return_object() {
  handle = std::coroutine_handle<Promise>::from_promise(*this);
  return Task<T>(*this);
}
inline Task<void> task::Promise<void>::get_return_object() {
  handle = std::coroutine_handle<Promise>::from_promise(*this);
  return Task<void>(*this);
}

template <class T, class... Args>
struct std::coroutine_traits<Task<T>, Args...> {
  using promise_type = task::Promise<T>;
};
template <class T, class First, class... Rest>
struct std::coroutine_traits<Task<T>, First, Rest...> {
  static_assert(task::mayComeFirst<First>(),
                "a waiting lambda is written [x](this auto), other tasks take their parameters by value");
  static_assert((task::byValue<Rest> && ...), "a task takes its parameters by value");
  using promise_type = task::Promise<T>;
};

// Starts a flow that nobody waits for.
template <class T>
void run(Task<T> task) {
  (void)task;
}

// A task that is done already, for answers that are known at once.
template <class T>
Task<T> ready(T value) {
  co_return value;
}

// Ends when all have ended; the first error comes out after that. When its routine is stopped, all of them are.
Task<> all(List<Task<>> tasks);
template <class... Tasks>
Task<> all(Task<> first, Tasks... rest) {
  List<Task<>> tasks;
  tasks.push_back(std::move(first));
  (tasks.push_back(std::move(rest)), ...);
  return all(std::move(tasks));
}

// Anything that can be awaited, as a task without a result.
template <class Awaited>
Task<> asTask(Awaited awaited) {
  co_await awaited;
}

// Ends when the first has ended, with its index or its error; the others go on alone. When its routine is stopped
// before, all of them are.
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

// A flow that belongs to a component and can be stopped: its frame is torn down at its next wait at the latest.
class Routine {
 public:
  Routine() = default;
  explicit Routine(Task<> task);

  void stop();
  bool isRunning() const;

  // Awaiting a routine ends when it has ended, also by being stopped.
  Task<> ended() const;

 private:
  std::shared_ptr<task::RoutineState> state_;
};
