// How tasks work inside. To write a task, read engine/task/task.h and engine/task/waits.h instead.
//
// A task is a C++ coroutine, and its promise derives from Frame. There are two ways to wait:
// - A task that waits for a time or an event is in a Queue. The queue calls resume() to continue the task.
// - If task A awaits task B, the frame of B refers to A as its `waiter`. When B ends, A continues.
#pragma once
#include <coroutine>
#include <exception>

#include "engine/core/object.h"

template <class T = void>
class Task;

namespace task {
struct RoutineState;

// The state of one task. One of these functions deletes it:
// - drop(), when the Task object is destroyed. The task has ended then, or the task that awaits it was stopped.
// - finish(), at the end of a task whose Task object was destroyed before. run(task) destroys it at once.
// - RoutineState::destroyTask(), when a Routine stops the task.
struct Frame {
  // If the task is a member function: its object. The object's memory stays until the task has ended.
  Keep<Object> owner;
  std::coroutine_handle<> handle;
  Frame* waiter = nullptr;                // the task that awaits this one
  std::shared_ptr<RoutineState> routine;  // set if a Routine controls this task
  std::exception_ptr error;               // what the task threw
  bool isDone = false;
  bool hasTaskObject = true;  // the Task that the function returned still exists

  Frame() = default;
  // The compiler passes the parameters of the coroutine. For a member function, the first one is its object.
  template <class First, class... Rest>
  explicit Frame(First& first, Rest&...) {
    if constexpr (std::is_base_of_v<Object, std::remove_cv_t<First>>)
      owner = Keep<Object>(const_cast<std::remove_cv_t<First>*>(&first));
  }

  // A task begins to run as soon as it is called, and calls finish() at its end.
  std::suspend_never initial_suspend() noexcept { return {}; }
  struct Final {
    bool await_ready() noexcept { return false; }
    template <class Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> handle) noexcept {
      return finish(handle.promise());
    }
    void await_resume() noexcept {}
  };
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }

  // Called when the task has ended. Returns the coroutine that continues now: the waiter, or
  // std::noop_coroutine() if no task awaits this one.
  static std::coroutine_handle<> finish(Frame& frame) noexcept;
  // Called when the Task object is destroyed.
  static void drop(Frame& frame) noexcept;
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

// Continues a task that has waited in a queue. Always use this instead of handle.resume(). It also tells the
// task's Routine that the task is running, so that Routine::stop() doesn't destroy it meanwhile.
void resume(Frame& frame);

// The place of a task in a queue. The waiters of a queue are linked in a ring. If a waiting task is stopped, its
// waiter is destroyed with it, and so leaves the ring.
struct Waiter {
  Waiter* before = this;
  Waiter* after = this;
  Frame* frame = nullptr;
  double due = 0;  // the time for which it waits, in a queue that is sorted by time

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
  // Takes the place of a waiter in its ring.
  void replace(Waiter& other) {
    joinBefore(other);
    other.leave();
  }
  bool isAlone() const { return after == this; }
};

// Tasks that wait for the same event or the same clock.
class Queue {
 public:
  void join(Waiter& waiter) { waiter.joinBefore(head_); }
  void joinByTime(Waiter& waiter);  // keeps the queue sorted by Waiter::due
  bool empty() const { return head_.isAlone(); }

  // Resumes all tasks that are in the queue now. A task that joins the queue during
  // this call isn't resumed by it.
  void resumeAll();
  // Resumes all tasks that wait for a time up to `now`. Only for a queue that tasks enter by joinByTime().
  void resumeDue(double now);

 private:
  // Moves all waiters of another queue to this empty one. The head of this queue takes the place of the other head in
  // the ring, and the other head is alone afterwards.
  void takeAll(Queue& other) { head_.replace(other.head_); }
  void resumeWaiters();

  // The sentinel of the ring of waiters. It belongs to no task. The first waiter is head_.after, and the last one
  // is head_.before.
  Waiter head_;
};

// `co_await Wait(queue)` waits for the next Queue::resumeAll(). `co_await Wait(queue, time)` waits until this
// time, at which Queue::resumeDue() resumes the task.
struct Wait : Waiter {
  Queue* queue;
  bool byTime = false;

  explicit Wait(Queue& queue) : queue(&queue) {}
  Wait(Queue& queue, double due) : queue(&queue), byTime(true) { this->due = due; }
  // Don't move a Wait that a task already awaits. The new object would not be in the queue.
  Wait(Wait&& other) noexcept : queue(other.queue), byTime(other.byTime) { due = other.due; }

  bool await_ready() const { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> handle) {
    frame = &handle.promise();
    if (byTime) queue->joinByTime(*this);
    else queue->join(*this);
  }
  void await_resume() const {}
};

// An event that happens once. If it is destroyed before it has happened, the waiting tasks continue as well,
// because they would otherwise wait forever.
struct Once {
  bool done = false;
  Queue waiting;

  Once() = default;
  Once(const Once&) = delete;
  ~Once() { finish(); }
  void finish() {
    done = true;
    waiting.resumeAll();
  }
};

// `co_await WaitOnce(once)` waits until the event has happened. If it has happened before, the task doesn't wait.
struct WaitOnce : Wait {
  const Once* once;
  explicit WaitOnce(Once& once) : Wait(once.waiting), once(&once) {}
  bool await_ready() const { return once->done; }
};

// The rules below make the compiler refuse a task that takes a parameter by reference, because the
// variable may be destroyed while the task waits. The object of a member function is the exception,
// because Frame::owner keeps it.
template <class T>
constexpr bool byValue = !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;

template <class T>
concept Complete = requires { sizeof(T); };
// True for a lambda such as `[x](this auto) { … }`. Its call operator is a template, because `this auto` can have
// any type.
template <class T>
concept LambdaWithThisAuto = requires { &T::template operator()<T>; };

// Returns whether the first parameter of a task may have this type. For a member function, the first parameter is
// the object, which may be a reference. For a lambda, it is the lambda itself.
template <class First>
constexpr bool mayComeFirst() {
  using T = std::remove_cvref_t<First>;
  if constexpr (!Complete<T>) return false;  // `class T;` alone doesn't tell whether T is an Object
  else if constexpr (LambdaWithThisAuto<T>) return !std::is_reference_v<First>;
  else return byValue<First> || std::is_base_of_v<Object, T>;
}
}  // namespace task

// Tells the compiler which promise belongs to a function that returns a Task.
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
