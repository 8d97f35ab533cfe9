#include "engine/task/task.h"

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace task {
// What the copies of a Routine share.
struct RoutineState {
  Frame* frame = nullptr;       // the controlled task; null once it has ended
  int running = 0;              // above 0 while the task runs, so that it can't be destroyed now
  bool isStopped = false;
  Queue waiting;                // the tasks that wait for its end

  void end() {
    frame = nullptr;
    waiting.resumeAll();
  }

  // Destroys the task together with all tasks that it awaits.
  void destroyTask() {
    auto handle = frame->handle;
    frame->routine = nullptr;
    frame = nullptr;
    handle.destroy();
    waiting.resumeAll();
  }
};

namespace {
// Logs the error of a task that nobody awaits. Two errors are a normal way to end, and aren't logged: Cancelled,
// and a MissingReference if the object of the task is gone, as when its screen has been closed.
void reportError(Frame& frame) {
  auto error = std::exchange(frame.error, nullptr);
  if (!error) return;

  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
    return;
  } catch (const MissingReference&) {
    bool isOwnerGone = frame.owner && !frame.owner->isAlive();
    if (isOwnerGone) return;
  } catch (...) {
  }
  logException(error, "task");
}
}  // namespace

std::coroutine_handle<> Frame::finish(Frame& frame) noexcept {
  frame.isDone = true;
  if (frame.waiter) return frame.waiter->handle;

  // Somebody may still await the Task object. Until then the frame keeps the result.
  if (frame.hasTaskObject) return std::noop_coroutine();

  reportError(frame);
  auto routine = frame.routine;
  frame.handle.destroy();
  if (routine) routine->end();
  return std::noop_coroutine();
}

void Frame::drop(Frame& frame) noexcept {
  if (frame.isDone) {
    reportError(frame);
    frame.handle.destroy();
    return;
  }

  // The Task object is a value inside the task that awaits it. So that task is being stopped, and this one with it.
  if (frame.waiter) {
    frame.handle.destroy();
    return;
  }

  frame.hasTaskObject = false;      // the task goes on alone, and destroys itself in finish()
}

void resume(Frame& frame) {
  Frame* outermost = &frame;
  while (outermost->waiter) outermost = outermost->waiter;

  auto routine = outermost->routine;
  if (!routine) {
    frame.handle.resume();
    return;
  }

  ++routine->running;
  frame.handle.resume();
  --routine->running;

  // The task may have been stopped while it ran. Now that it waits again, it can be destroyed.
  bool mustDestroy = routine->running == 0 && routine->isStopped && routine->frame;
  if (mustDestroy) routine->destroyTask();
}

// Resumes all waiters in the ring of `start`, but not `start` itself. A waiter may leave the ring meanwhile.
static void resumeRing(Waiter& start) {
  while (!start.isAlone()) {
    auto* next = start.after;
    next->leave();
    resume(*next->frame);
  }
}

// Searches from the back, since most new waiters wait for a later time than the others.
void Queue::joinByTime(Waiter& waiter) {
  auto* place = &ring_;
  while (place->before != &ring_ && place->before->due > waiter.due) place = place->before;
  waiter.joinBefore(*place);
}

void Queue::resumeAll() {
  if (ring_.isAlone()) return;

  // Moves all waiters to a ring of their own. Those that join from now on stay in the queue.
  Waiter current;
  current.joinBefore(ring_);
  ring_.leave();

  resumeRing(current);
}

void Queue::resumeDue(double time) {
  Waiter current;
  while (!ring_.isAlone() && ring_.after->due <= time) {
    auto* next = ring_.after;
    next->leave();
    next->joinBefore(current);
  }

  resumeRing(current);
}
}  // namespace task

namespace {
// Tasks that are stopped when the task that waits for them is stopped.
struct Branches {
  List<Routine> routines;
  ~Branches() {
    for (auto& routine : routines) routine.stop();
  }
};

Task<> catchError(Task<> task, Ptr<std::exception_ptr> error) {
  try {
    co_await task;
  } catch (...) {
    *error = std::current_exception();
  }
}

// Sets `first` to the index of this task, or to its error. If another task was first, an error goes on to the log.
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
  for (auto& task : tasks) {
    auto error = make<std::exception_ptr>();
    errors.push_back(error);
    branches.routines.emplace_back(catchError(std::move(task), error));
  }

  for (const auto& routine : branches.routines) co_await routine.ended();
  for (const auto& error : errors)
    if (*error) std::rethrow_exception(*error);
}

Task<size_t> whenAny(List<Task<>> tasks) {
  if (tasks.empty()) throw std::invalid_argument("nothing to wait for");

  Branches branches;
  Later<size_t> first;
  for (size_t i = 0; i < tasks.size(); ++i) branches.routines.emplace_back(race(std::move(tasks[i]), i, first));

  // If one task has ended, the others go on. Without their routines, Branches doesn't stop them.
  AtScopeExit letOthersGoOn([&] {
    if (first.isDone()) branches.routines.clear();
  });
  co_return co_await first;
}

Routine::Routine(Task<> task) : state_(std::make_shared<task::RoutineState>()) {
  if (task.isDone()) return;      // it never had to wait; if it failed, its Task object logs the error

  // The parameter `task` would live until the end of the caller's statement. If that statement stops the routine,
  // the Task object must be gone already.
  auto taken = std::move(task);
  taken.promise_->routine = state_;
  state_->frame = taken.promise_;
}

void Routine::stop() {
  if (!isRunning()) return;

  state_->isStopped = true;
  if (state_->running > 0) return;  // task::resume destroys the task when it waits again

  auto state = state_;  // destroying the task may destroy this Routine
  state->destroyTask();
}

bool Routine::isRunning() const { return state_ && state_->frame && !state_->isStopped; }

Task<> Routine::ended() const {
  return [](this auto, std::shared_ptr<task::RoutineState> state) -> Task<> {
    if (state && state->frame) co_await task::Wait(state->waiting);
  }(state_);
}
