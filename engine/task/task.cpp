#include "engine/task/task.h"

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace task {
struct RoutineState {
  Frame* frame = nullptr;       // null once it has ended
  int running = 0;
  bool stopped = false;
  Queue waiting;

  void end() {
    frame = nullptr;
    waiting.resumeAll();
  }
  void tearDown() {
    auto handle = frame->handle;
    frame->routine = nullptr;
    frame = nullptr;
    handle.destroy();
    waiting.resumeAll();
  }
};

namespace {
// Giving up ends a flow quietly. So does a missing part when the flow's own object is gone: that is how screens
// normally close.
void report(Frame& frame) {
  auto error = std::exchange(frame.error, nullptr);
  if (!error) return;
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
    return;
  } catch (const MissingReference&) {
    if (frame.keeper && !frame.keeper->isAlive()) return;
  } catch (...) {
  }
  logException(error, "task");
}
}  // namespace

std::coroutine_handle<> Frame::finish(Frame& frame) noexcept {
  frame.done = true;
  if (frame.waiter) return frame.waiter->handle;
  if (frame.held) return std::noop_coroutine();
  report(frame);
  auto routine = frame.routine;
  frame.handle.destroy();
  if (routine) routine->end();
  return std::noop_coroutine();
}

void Frame::drop(Frame& frame) noexcept {
  if (frame.done) report(frame);
  // Awaited and not done: its waiter is being stopped, and so is this one.
  if (frame.done || frame.waiter) frame.handle.destroy();
  else frame.held = false;
}

void resume(Frame& frame) {
  Frame* outermost = &frame;
  while (outermost->waiter) outermost = outermost->waiter;
  auto routine = outermost->routine;
  if (!routine) return frame.handle.resume();
  ++routine->running;
  frame.handle.resume();
  if (--routine->running == 0 && routine->stopped && routine->frame) routine->tearDown();
}

// All in the ring of this one.
static void resumeEach(Waiter& ring) {
  while (!ring.alone()) {
    auto* next = ring.after;
    next->leave();
    resume(*next->frame);
  }
}

void Queue::joinByTime(Waiter& waiter) {
  auto* place = &list_;
  while (place->before != &list_ && place->before->due > waiter.due) place = place->before;
  waiter.joinBefore(*place);
}

void Queue::resumeAll() {
  Waiter now;
  if (list_.alone()) return;
  now.joinBefore(list_);       // takes the whole ring over
  list_.leave();
  resumeEach(now);
}

void Queue::resumeDue(double time) {
  Waiter now;
  while (!list_.alone() && list_.after->due <= time) {
    auto* next = list_.after;
    next->leave();
    next->joinBefore(now);
  }
  resumeEach(now);
}
}  // namespace task

namespace {
// Tasks that run side by side for one waiter, and are stopped with it.
struct Branches {
  List<Routine> routines;
  ~Branches() {
    for (auto& routine : routines) routine.stop();
  }
};

Task<> keepError(Task<> task, Ptr<std::exception_ptr> error) {
  try {
    co_await task;
  } catch (...) {
    *error = std::current_exception();
  }
}

Task<> race(Task<> task, size_t index, Later<size_t> first) {
  try {
    co_await task;
    first.set(index);
  } catch (...) {
    if (first.isDone()) throw;
    first.fail(std::current_exception());
  }
}
}  // namespace

Task<> all(List<Task<>> tasks) {
  Branches branches;
  List<Ptr<std::exception_ptr>> errors;
  for (auto& task : tasks)
    branches.routines.emplace_back(keepError(std::move(task), errors.emplace_back(make<std::exception_ptr>())));
  for (const auto& routine : branches.routines) co_await routine.ended();
  for (const auto& error : errors)
    if (*error) std::rethrow_exception(*error);
}

Task<size_t> whenAny(List<Task<>> tasks) {
  if (tasks.empty()) throw std::invalid_argument("nothing to wait for");
  Branches branches;
  Later<size_t> first;
  for (size_t i = 0; i < tasks.size(); ++i) branches.routines.emplace_back(race(std::move(tasks[i]), i, first));
  AtExit letGo([&] {
    if (first.isDone()) branches.routines.clear();
  });
  co_return co_await first;
}

Routine::Routine(Task<> task) : state_(std::make_shared<task::RoutineState>()) {
  if (task.isDone()) return;    // its end was synchronous; errors are reported by the task itself
  auto taken = std::move(task);  // the parameter lives to the end of the caller's statement, which may stop the routine
  taken.promise_->routine = state_;
  state_->frame = taken.promise_;
}

void Routine::stop() {
  if (!isRunning()) return;
  state_->stopped = true;
  if (state_->running == 0) {
    auto state = state_;
    state->tearDown();
  }
}

bool Routine::isRunning() const { return state_ && state_->frame && !state_->stopped; }

Task<> Routine::ended() const {
  return [](this auto, std::shared_ptr<task::RoutineState> state) -> Task<> {
    if (state && state->frame) co_await task::Wait(state->waiting);
  }(state_);
}
