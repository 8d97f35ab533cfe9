#include "engine/task/task.h"

#include "engine/core/log.h"
#include "engine/task/waits.h"

namespace task {
// The state of a Routine. If a Routine is copied, both copies use the same state.
struct RoutineState {
  Frame* frame = nullptr;  // the controlled task; null once it has ended
  int running = 0;         // how many calls of resume() run the task now; if above 0, it must not be destroyed
  bool isStopped = false;
  Queue waiting;           // the tasks that wait in Routine::ended()

  // Called when the task has ended by itself.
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
// Logs the error of a task that no other task awaits. Two exceptions are a normal way to end, and aren't logged:
// Cancelled, and a MissingReference if the object of the task has been destroyed, as when its screen was closed.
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

// Destroys a task that has ended and that no other task can await any more. Tells its Routine, if it has one.
void destroyFinished(Frame& frame) {
  reportError(frame);
  auto routine = frame.routine;
  frame.handle.destroy();
  if (routine) routine->end();
}
}  // namespace

// Called when a task has ended. Returns the coroutine that runs next.
std::coroutine_handle<> Frame::finish(Frame& frame) noexcept {
  frame.isDone = true;
  if (frame.waiter) return frame.waiter->handle;  // the task that awaits this one takes the result and continues

  // A caller that still has the Task object can await the result later. Then drop() destroys the task.
  if (!frame.hasTaskObject) destroyFinished(frame);
  return std::noop_coroutine();
}

// Called when the Task object is destroyed. From then on, no other task can await the task of this frame.
void Frame::drop(Frame& frame) noexcept {
  if (frame.isDone) {
    reportError(frame);
    frame.handle.destroy();
    return;
  }

  // The task is still running. Usually it continues without its Task object, and finish() destroys it at its end.
  bool isAwaited = frame.waiter != nullptr;
  if (!isAwaited) {
    frame.hasTaskObject = false;
    return;
  }

  // `co_await task` usually keeps the Task object until the task has ended. It is destroyed earlier only if the
  // waiting task has been stopped. Then stop this task, too.
  frame.handle.destroy();
}

// Returns the outermost of the tasks that wait for this one: if task A awaits B, and B awaits this task, then A.
static Frame& outermostTask(Frame& frame) {
  Frame* task = &frame;
  while (task->waiter) task = task->waiter;
  return *task;
}

// Runs the task up to its next wait. If its Routine is stopped meanwhile, destroys the task afterwards.
void resume(Frame& frame) {
  // Only the outermost task can have a Routine. This pointer keeps the Routine's state until the end of this
  // function, even if the task ends in it.
  auto routine = outermostTask(frame).routine;
  if (!routine) {
    frame.handle.resume();
    return;
  }

  // This is a counter and not a flag, so that it stays right if calls of resume() are nested.
  ++routine->running;
  frame.handle.resume();
  --routine->running;

  // Routine::stop() doesn't destroy a task that is running. So if it was called meanwhile, destroy the task now,
  // unless it has ended by itself, or still runs in another call of resume().
  bool hasEnded = routine->frame == nullptr;  // see RoutineState::end()
  bool isRunning = routine->running > 0;
  if (routine->isStopped && !isRunning && !hasEnded) routine->destroyTask();
}

// Adds the waiter behind those that are due earlier. The search for its place begins at the end of the queue,
// because most new waiters wait for a later time than the others.
void Queue::joinByTime(Waiter& waiter) {
  auto* place = &head_;
  while (place->before != &head_ && place->before->due > waiter.due) place = place->before;
  waiter.joinBefore(*place);
}

// Moves all waiters to another queue before it resumes the first task. If this task waits again, it joins the old
// queue, so this call doesn't resume it a second time.
void Queue::resumeAll() {
  if (empty()) return;

  Queue current;
  current.takeAll(*this);
  current.resumeWaiters();
}

// The queue is sorted by time, so the waiters that are due stand at its front. They all move to another queue
// before the first task is resumed. If this task waits again, it joins the old queue, so this call doesn't resume
// it a second time.
void Queue::resumeDue(double now) {
  Queue current;
  while (!empty() && head_.after->due <= now) {
    Waiter& next = *head_.after;
    next.leave();
    current.join(next);
  }
  current.resumeWaiters();
}

// Resumes the tasks one after the other, until the queue is empty. A resumed task may stop other tasks, which then
// leave the queue. So each round takes the waiter that is the first one now.
void Queue::resumeWaiters() {
  while (!empty()) {
    Waiter& next = *head_.after;
    next.leave();
    resume(*next.frame);
  }
}
}  // namespace task

namespace {
// The tasks for which a call of all() or whenAny() waits. This object is a local variable of these functions. So if
// the task that called them is stopped, the destructor stops all tasks for which it waited.
struct Branches {
  List<Routine> routines;
  ~Branches() {
    for (auto& routine : routines) routine.stop();
  }
  // Lets the tasks continue when this object is destroyed.
  void release() { routines.clear(); }
};

// Waits for the task. If it throws an exception, stores the exception in `error`.
Task<> catchError(Task<> task, Ptr<std::exception_ptr> error) {
  try {
    co_await task;
  } catch (...) {
    *error = std::current_exception();
  }
}

// Waits for the task, and then stores its index or its error in `first`. If another task was faster, `first` stays
// as it is, and an error of this task is only logged.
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

  co_await task::untilSettled(first);  // doesn't throw, even if the first task has failed
  branches.release();  // the other tasks continue
  co_return co_await first;  // throws if the first task has failed
}

Routine::Routine(Task<> task) : state_(std::make_shared<task::RoutineState>()) {
  if (task.isDone()) return;  // the task never had to wait; if it failed, ~Task() logs the error

  // The running task continues without its Task object. From now on, this Routine controls it.
  auto* promise = std::exchange(task.promise_, nullptr);
  task::Frame::drop(*promise);
  promise->routine = state_;
  state_->frame = promise;
}

// Destroys the task that this Routine controls.
void Routine::stop() {
  if (!isRunning()) return;

  state_->isStopped = true;
  bool isCalledByTask = state_->running > 0;
  if (isCalledByTask) return;  // task::resume() destroys the task at its next wait

  auto state = state_;  // destroying the task may destroy this Routine
  state->destroyTask();
}

bool Routine::isRunning() const { return state_ && state_->frame && !state_->isStopped; }

// The waiting lambda holds the state, so that it can go on waiting if this Routine is destroyed.
Task<> Routine::ended() const {
  return [](this auto, std::shared_ptr<task::RoutineState> state) -> Task<> {
    if (state && state->frame) co_await task::Wait(state->waiting);
  }(state_);
}
