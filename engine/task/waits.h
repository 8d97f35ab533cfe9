// What a task can wait for.
#pragma once
#include <functional>

#include "engine/core/clock.h"
#include "engine/task/task.h"

namespace task {
// Resumed by the frame loop, in this order within a frame.
struct Queues {
  Queue fixedStep, gameTime, realTime, nextFrame, endOfFrame;
};
extern Queues queues;
}  // namespace task

inline auto nextFrame() { return task::Wait(task::queues.nextFrame); }
inline auto endOfFrame() { return task::Wait(task::queues.endOfFrame); }
inline auto nextFixedStep() { return task::Wait(task::queues.fixedStep); }
// Game time: follows the time scale and stands still at 0.
inline auto seconds(double time) { return task::Wait(task::queues.gameTime, gameClock.game + time); }
inline auto milliseconds(double time) { return seconds(time / 1000); }
// Real time.
inline auto realSeconds(double time) { return task::Wait(task::queues.realTime, gameClock.now() + time); }
inline auto realMilliseconds(double time) { return realSeconds(time / 1000); }

namespace task {
// What waiters of a one-shot event share. When nobody is left who could make it happen, they go on as well.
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

struct WaitOnce : Wait {
  const Once* once;
  explicit WaitOnce(Once& once) : Wait(once.waiting), once(&once) {}
  bool await_ready() const { return once->done; }
};
}  // namespace task

// Something that happens once and stays so: who awaits it later goes on at once. Copies are the same command.
class Command {
 public:
  void execute() const { std::shared_ptr(once_)->finish(); }
  void dispose() const { execute(); }          // who still waits goes on, too
  bool isDone() const { return once_->done; }

  auto operator co_await() const { return task::WaitOnce(*once_); }
  Task<> wait() const {
    return [](this auto, task::Once* once) -> Task<> { co_await task::WaitOnce(*once); }(once_.get());
  }

 private:
  std::shared_ptr<task::Once> once_ = std::make_shared<task::Once>();
};

// Turns an operation that ends with a callback into a task: `begin` runs at once and is given that callback.
// The task also ends when the callback is dropped unused, as when its screen is closed from outside.
Task<> untilCalled(const std::function<void(std::function<void()> done)>& begin);

// Runs something when its scope is left: also when that is by an exception, or because its routine was stopped.
class [[nodiscard]] AtExit {
 public:
  explicit AtExit(std::function<void()> last) : last_(std::move(last)) {}
  AtExit(const AtExit&) = delete;
  ~AtExit();
  void dismiss() { last_ = nullptr; }

 private:
  std::function<void()> last_;
};

// Gives a variable a value for as long as this lives, then the one it had before: `Scoped busy(_isBusy, true);`
template <class T>
class [[nodiscard]] Scoped {
 public:
  Scoped(T& variable, std::type_identity_t<T> value)
      : variable_(variable), before_(std::exchange(variable, std::move(value))) {}
  Scoped(const Scoped&) = delete;
  ~Scoped() { variable_ = std::move(before_); }

 private:
  T& variable_;
  T before_;
};

// Something that happens again and again: each wait ends at the next time. Copies are the same pulse.
class Pulse {
 public:
  void execute() const { std::shared_ptr(queue_)->resumeAll(); }
  auto operator co_await() const { return task::Wait(*queue_); }

 private:
  std::shared_ptr<task::Queue> queue_ = std::make_shared<task::Queue>();
};

// Somebody gave up waiting.
struct Cancelled : std::runtime_error {
  Cancelled() : runtime_error("cancelled") {}
};

// A value that arrives once, from a callback or a shared operation; everybody who awaits it gets a copy.
template <class T>
class Later {
 public:
  void set(T value) const {
    auto state = state_;
    if (state->done) return;
    state->value = std::move(value);
    state->finish();
  }
  void fail(std::exception_ptr error) const {
    auto state = state_;
    if (state->done) return;
    state->error = error;
    state->finish();
  }
  bool isDone() const { return state_->done; }

  auto operator co_await() const { return Wait(*state_); }

 private:
  struct State : task::Once {
    std::optional<T> value;
    std::exception_ptr error;
    ~State() { finish(); }
  };
  struct Wait : task::WaitOnce {
    State* state;
    explicit Wait(State& state) : WaitOnce(state), state(&state) {}
    T await_resume() const {
      if (state->error) std::rethrow_exception(state->error);
      if (!state->value) throw Cancelled();    // whoever was to set it is gone
      return *state->value;
    }
  };
  std::shared_ptr<State> state_ = std::make_shared<State>();
};

// One running operation with any number of waiters; the operation goes on when a waiter leaves.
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

// Ends single waits, never what is waited for. Copies are the same cancellation; a fresh one is never cancelled.
class Cancellation {
 public:
  void cancel() { cancelled_.execute(); }
  void cancelAfter(double seconds);        // of real time
  bool isCancelled() const { return cancelled_.isDone(); }
  void check() const {
    if (isCancelled()) throw Cancelled();
  }
  const Command& command() const { return cancelled_; }

 private:
  Command cancelled_;
};

// Awaits a shared operation, or throws Cancelled when the cancellation comes first.
template <class T>
Task<T> orCancelled(Later<T> operation, Cancellation cancellation) {
  Command either;
  auto first = [](this auto, Task<> wait, Command either) -> Task<> {
    co_await wait;
    either.execute();
  };
  auto finished = [](this auto, Later<T> operation) -> Task<> {
    try {
      co_await operation;
    } catch (...) {
    }
  };
  run(first(finished(operation), either));
  run(first(cancellation.command().wait(), either));
  co_await either;
  if (!operation.isDone()) throw Cancelled();
  co_return co_await operation;
}
