// What a task can wait for:
//
//   co_await nextFrame();
//   co_await seconds(0.5);           // game time: stands still in a pause
//   co_await realSeconds(3);         // real time: for timeouts
//   co_await untilCalled([&](auto done) { popup->Close(done); });
//
// A task can also wait for another part of the program, by one of these objects:
//
//   Command    an event that happens once
//   Pulse      an event that happens again and again
//   Later      a value that arrives later
//
// A Cancellation ends such a wait early.
#pragma once
#include <functional>

#include "engine/core/clock.h"
#include "engine/core/scope.h"
#include "engine/task/task.h"

namespace task {
// The tasks that wait for a time. Scene::frame() resumes them.
struct Queues {
  Queue fixedStep, gameTime, realTime, nextFrame, endOfFrame;
};
extern Queues queues;
}  // namespace task

inline auto nextFrame() { return task::Wait(task::queues.nextFrame); }
inline auto endOfFrame() { return task::Wait(task::queues.endOfFrame); }
inline auto nextFixedStep() { return task::Wait(task::queues.fixedStep); }
// Waits for some seconds of game time, which stands still in a pause and runs faster or slower with Clock::scale.
inline auto seconds(double time) { return task::Wait(task::queues.gameTime, gameClock.game + time); }
inline auto milliseconds(double time) { return seconds(time / 1000); }
// Waits for some seconds of real time, which also passes while the game is paused.
inline auto realSeconds(double time) { return task::Wait(task::queues.realTime, gameClock.now() + time); }
inline auto realMilliseconds(double time) { return realSeconds(time / 1000); }

// An event that happens once: `co_await command` waits until execute() is called. If it was called before, the
// task doesn't wait. Copies refer to the same event. When the last copy is destroyed, all waiting tasks continue.
class Command {
 public:
  void execute() const {
    auto once = once_;      // keeps the event, because a task that continues now may destroy this Command
    once->finish();
  }
  void dispose() const { execute(); }
  bool isDone() const { return once_->done; }

  auto operator co_await() const { return task::WaitOnce(*once_); }
  // Returns a task that ends when execute() is called, or when the last copy of the Command is destroyed. The
  // task holds no copy itself, because that copy would keep the Command alive and the task would wait forever.
  Task<> wait() const {
    return [](this auto, task::Once* once) -> Task<> { co_await task::WaitOnce(*once); }(once_.get());
  }

 private:
  std::shared_ptr<task::Once> once_ = std::make_shared<task::Once>();
};

// An event that happens again and again: `co_await pulse` waits for the next execute(). Copies
// refer to the same event.
class Pulse {
 public:
  void execute() const {
    auto queue = queue_;      // keeps the queue, because a task that continues now may destroy this Pulse
    queue->resumeAll();
  }
  auto operator co_await() const { return task::Wait(*queue_); }

 private:
  std::shared_ptr<task::Queue> queue_ = std::make_shared<task::Queue>();
};

// Waits for a function that reports its end by a callback: calls `begin` at once, and waits until somebody calls
// `done`. The wait also ends if all copies of `done` are destroyed without a call, for example because the popup
// that held one was destroyed.
Task<> untilCalled(const std::function<void(std::function<void()> done)>& begin);

// Thrown in a task that waits for a result which will never arrive. If a task ends by this exception, no error is
// logged.
struct Cancelled : std::runtime_error {
  Cancelled() : runtime_error("cancelled") {}
};

// A value that arrives later: `co_await later` waits for it, and returns a copy. The code that produces the value
// calls set() or fail(). Only the first call counts. Copies refer to the same value. If the last copy is
// destroyed before the value has arrived, Cancelled is thrown in the waiting tasks.
template <class T>
class Later {
 public:
  void set(T value) const {
    auto state = state_;      // keeps the value, because a task that continues now may destroy this Later
    if (state->done) return;

    state->value = std::move(value);
    state->finish();
  }
  // Throws this error in the waiting tasks.
  void fail(std::exception_ptr error) const {
    auto state = state_;
    if (state->done) return;

    state->error = error;
    state->finish();
  }
  bool isDone() const { return state_->done; }

  auto operator co_await() const { return Awaiter(*state_); }

 private:
  struct State : task::Once {
    std::optional<T> value;
    std::exception_ptr error;
    ~State() { finish(); }  // resumes the waiting tasks, which read `value` and `error`, before these are destroyed
  };

  struct Awaiter : task::WaitOnce {
    State* state;
    explicit Awaiter(State& state) : WaitOnce(state), state(&state) {}
    T await_resume() const {
      if (state->error) std::rethrow_exception(state->error);
      if (!state->value) throw Cancelled();
      return *state->value;
    }
  };

  std::shared_ptr<State> state_ = std::make_shared<State>();
};

// Lets several tasks wait for the result of one task. If a waiting task is stopped, the shared one continues.
template <class T>
Later<T> share(Task<T> task) {
  Later<T> result;
  run([](this auto, Task<T> task, Later<T> result) -> Task<> {
    try {
      result.set(co_await task);
    } catch (...) {
      result.fail(std::current_exception());
    }
  }(std::move(task), result));
  return result;
}

// Lets a task stop waiting for a result. The task that produces the result continues.
//
//   Cancellation cancellation;
//   cancellation.cancelAfter(10);
//   auto answer = co_await orCancelled(download, cancellation);      // throws Cancelled after 10 seconds
//
// Copies refer to the same cancellation.
class Cancellation {
 public:
  void cancel() { cancelled_.execute(); }
  void cancelAfter(double seconds);        // real time
  bool isCancelled() const { return cancelled_.isDone(); }
  // Throws Cancelled if cancel() has been called.
  void check() const {
    if (isCancelled()) throw Cancelled();
  }
  const Command& command() const { return cancelled_; }

 private:
  Command cancelled_;
};

namespace task {
// Waits until the operation has succeeded or failed.
template <class T>
Task<> untilSettled(Later<T> operation) {
  try {
    co_await operation;
  } catch (...) {
  }
}

inline Task<> executeAfter(Task<> task, Command command) {
  co_await task;
  command.execute();
}
}  // namespace task

// Waits for the result of the operation. Throws Cancelled if cancellation.cancel() is called before the result
// arrives.
template <class T>
Task<T> orCancelled(Later<T> operation, Cancellation cancellation) {
  Command firstOfBoth;
  run(task::executeAfter(task::untilSettled(operation), firstOfBoth));
  run(task::executeAfter(cancellation.command().wait(), firstOfBoth));
  co_await firstOfBoth;

  if (!operation.isDone()) throw Cancelled();
  co_return co_await operation;
}
