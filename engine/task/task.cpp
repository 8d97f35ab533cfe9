#include "engine/task/task.h"

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace task {
// The state of a Routine. If a Routine is copied, both copies use the same state.
struct RoutineState {
  Frame* frame = nullptr;  // the controlled task; null once it has ended
  int running = 0;         // the calls of resume() that run the task now; it can be destroyed only at 0
  bool isStopped = false;
  Queue waiting;           // the tasks that wait in Routine::ended()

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
    // any other error is logged below
  }
  logException(error, "task");
}
}  // namespace

// Called when a task has ended. Returns the coroutine that runs next. Deletes the frame, unless another
// task may still need the result.
std::coroutine_handle<> Frame::finish(Frame& frame) noexcept {
  frame.isDone = true;

  // The task that awaits this one continues, and takes the result from this frame.
  if (frame.waiter) return frame.waiter->handle;

  // The Task object still exists, so another task may still await it and need the result.
  if (frame.hasTaskObject) return std::noop_coroutine();

  // Without a Task object, nothing can await this task any more. So log its error, and destroy it.
  reportError(frame);
  auto routine = frame.routine;
  frame.handle.destroy();
  if (routine) routine->end();
  return std::noop_coroutine();
}

// Called when the Task object is destroyed. Deletes the frame, unless the task has to continue.
void Frame::drop(Frame& frame) noexcept {
  if (frame.isDone) {
    reportError(frame);
    frame.handle.destroy();
    return;
  }

  // A task that awaits this one holds the Task object until the result arrives. So if the object is destroyed
  // now, that task was stopped, and this one must stop with it.
  if (frame.waiter) {
    frame.handle.destroy();
    return;
  }

  // The task continues without its Task object, so finish() must destroy the frame.
  frame.hasTaskObject = false;
}

// Returns the outermost of the tasks that wait for this one: if task A awaits B, and B awaits this task, then A.
static Frame& outermostTask(Frame& frame) {
  Frame* task = &frame;
  while (task->waiter) task = task->waiter;
  return *task;
}

// Runs the task up to its next wait. If its Routine is stopped meanwhile, destroys the task afterwards.
void resume(Frame& frame) {
  auto routine = outermostTask(frame).routine;  // only the outermost task can have one
  if (!routine) {
    frame.handle.resume();
    return;
  }

  // This is a counter and not a flag, so that it stays right if calls of resume() are nested.
  ++routine->running;
  frame.handle.resume();
  --routine->running;

  // Routine::stop() doesn't destroy a task that is running, so this is done here, where the task waits again.
  bool mustDestroy = routine->running == 0 && routine->isStopped && routine->frame;
  if (mustDestroy) routine->destroyTask();
}

// Searches from the end of the queue, because most new waiters wait for a later time than the others.
void Queue::joinByTime(Waiter& waiter) {
  auto* place = &head_;
  while (place->before != &head_ && place->before->due > waiter.due) place = place->before;
  waiter.joinBefore(*place);
}

// The waiters leave the queue before the first task is resumed. So a task that waits for this queue again isn't
// resumed a second time by this call.
void Queue::resumeAll() {
  if (empty()) return;

  Queue current;
  current.takeAll(*this);
  current.resumeWaiters();
}

// The queue is sorted by `due`, so the waiters that are due stand at its front. They all leave the queue before
// the first task is resumed. So a task that waits again isn't resumed a second time by this call.
void Queue::resumeDue(double now) {
  Queue current;
  while (!empty() && head_.after->due <= now) {
    Waiter& next = *head_.after;
    next.leave();
    current.join(next);
  }
  current.resumeWaiters();
}

// Resumes the tasks one after the other, until the queue is empty. A resumed task may stop other tasks, whose
// waiters then leave the queue. So this always continues with the waiter that is the first one now.
void Queue::resumeWaiters() {
  while (!empty()) {
    Waiter& next = *head_.after;
    next.leave();
    resume(*next.frame);
  }
}
}  // namespace task

namespace {
// The tasks for which all() or whenAny() waits. This object is a local variable there. So if the waiting task is
// stopped, the destructor stops these tasks, too.
struct Branches {
  List<Routine> routines;
  ~Branches() {
    for (auto& routine : routines) routine.stop();
  }
};

// Waits for the task. If it throws an exception, stores the exception in `error`.
Task<> catchError(Task<> task, Ptr<std::exception_ptr> error) {
  try {
    co_await task;
  } catch (...) {
    *error = std::current_exception();
  }
}

// Waits for the task, and then sets `first` to its index or its error. If another task has set `first` already,
// it stays as it is, and an error of this task is logged.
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

// Waits until all tasks have ended, even if some of them fail. Afterwards, throws the error of the first task in
// the list that has failed.
Task<> all(List<Task<>> tasks) {
  Branches branches;
  List<Ptr<std::exception_ptr>> errors;  // each is shared with its task, because a task can't take a reference
  for (auto& task : tasks) {
    auto error = make<std::exception_ptr>();
    errors.push_back(error);
    branches.routines.emplace_back(catchError(std::move(task), error));
  }

  for (const auto& routine : branches.routines) co_await routine.ended();
  for (const auto& error : errors)
    if (*error) std::rethrow_exception(*error);
}

// Waits until the first task ends, and returns its index.
Task<size_t> whenAny(List<Task<>> tasks) {
  if (tasks.empty()) throw std::invalid_argument("nothing to wait for");

  Branches branches;
  Later<size_t> first;
  for (size_t i = 0; i < tasks.size(); ++i) branches.routines.emplace_back(race(std::move(tasks[i]), i, first));

  // If whenAny() is stopped while it waits, ~Branches() stops all tasks. But when one task has ended, the others
  // must continue. So clear the list before ~Branches() runs. That doesn't stop them: a task continues without
  // its Routine.
  AtScopeExit letOthersContinue([&] {
    if (first.isDone()) branches.routines.clear();
  });
  co_return co_await first;
}

Routine::Routine(Task<> task) : state_(std::make_shared<task::RoutineState>()) {
  if (task.isDone()) return;  // it never had to wait; if it failed, its Task object logs the error

  // stop() deletes the frame, but ~Task() uses it. So the Task object must be gone before anybody can call
  // stop(). The parameter `task` lives too long for that: in `Routine(Blink()).stop()`, until the end of the
  // statement. A local variable only lives until the end of this constructor.
  auto shortLived = std::move(task);
  shortLived.promise_->routine = state_;
  state_->frame = shortLived.promise_;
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
