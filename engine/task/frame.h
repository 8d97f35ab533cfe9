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

// The state of one task. The function that starts the task returns a Task object, which can be destroyed before or
// after the task has ended. So one of three functions deletes the state:
// - drop(), when the Task object is destroyed after the end of the task, or because the task that awaits it is stopped
// - finish(), when the task ends after its Task object was destroyed
// - RoutineState::destroyTask(), when a Routine stops the task
struct Frame {
  // The object on which the task was called, if the task is a member function. This Keep holds the object's memory
  // until the task has ended.
  Keep<Object> owner;
  std::coroutine_handle<> handle;
  Frame* waiter = nullptr;                // the task that awaits this one
  std::shared_ptr<RoutineState> routine;  // set if a Routine controls this task
  std::exception_ptr error;               // the exception that the task threw
  bool isDone = false;
  bool hasTaskObject = true;  // the Task object that belongs to this task still exists

  Frame() = default;
  // When a task is called, the compiler passes its parameters to this constructor. If the task is a member
  // function, `first` is the object on which it was called.
  template <class First, class... Rest>
  explicit Frame(First& first, Rest&...) {
    if constexpr (std::is_base_of_v<Object, std::remove_cv_t<First>>)
      owner = Keep<Object>(const_cast<std::remove_cv_t<First>*>(&first));
  }

  // A task begins to run as soon as it is called.
  std::suspend_never initial_suspend() noexcept { return {}; }
  // At its end, a task calls finish(), which returns the coroutine that runs next.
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
  // Called when the Task object is destroyed. If the task still runs, it usually continues without this object.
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

// Continues a task that has waited in a queue. Always use this function instead of handle.resume(), because it also
// tells the task's Routine that the task is running. Routine::stop() then doesn't destroy the task meanwhile.
void resume(Frame& frame);

// The place of a task in a queue. The waiters of a queue are linked in a ring. If a waiting task is stopped, its
// waiter is destroyed with it, and so leaves the ring.
struct Waiter {
  Waiter* before = this;
  Waiter* after = this;
  Frame* frame = nullptr;
  double due = 0;  // when the task continues, if the queue is sorted by time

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
  // Puts this waiter in the place of `other`, which leaves the ring.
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

  // Resumes all tasks that are in the queue now. If a task joins the queue during this call, it has to wait for the
  // next one.
  void resumeAll();
  // Resumes all tasks that wait for a time up to `now`. Call this only if all tasks have entered by joinByTime().
  void resumeDue(double now);

 private:
  // Moves all waiters of another queue to this one, which must be empty. The waiters form a ring that begins and
  // ends at the head_ of their queue. So it is enough to put this queue's head_ in the place of the other one.
  void takeAll(Queue& other) { head_.replace(other.head_); }
  void resumeWaiters();

  // The ring of waiters begins and ends here. head_ itself belongs to no task. The first waiter is head_.after, and
  // the last one is head_.before.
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

// ---- Rules for the parameters of tasks
//
// The compiler refuses a task that takes a parameter by reference, because the variable may be destroyed while the
// task waits. There is one exception: the object of a member function, because Frame::owner keeps it.

// True if a parameter of type T holds its own copy of the value. A std::string_view doesn't: it refers to a text.
template <class T>
constexpr bool byValue = !std::is_reference_v<T> && !std::is_same_v<std::remove_cv_t<T>, std::string_view>;

// True if the compiler has seen the definition of T, and not only `class T;`.
template <class T>
concept Complete = requires { sizeof(T); };
// True for a lambda such as `[x](this auto) { … }`. Its call operator is a template, because `this auto` can have
// any type.
template <class T>
concept LambdaWithThisAuto = requires { &T::template operator()<T>; };

// Returns whether a task may have a first parameter of this type.
// - The first parameter of a member function is its object. A reference to the object is allowed, because
//   Frame::owner keeps the object while the task waits.
// - The first parameter of a lambda is the lambda itself. It must be passed by value, because the original lambda
//   may be destroyed while the task waits.
template <class First>
constexpr bool mayComeFirst() {
  using T = std::remove_cvref_t<First>;
  if constexpr (!Complete<T>) return false;  // without its definition, nobody can tell whether T is an Object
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
