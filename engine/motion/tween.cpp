#include "engine/motion/tween.h"

#include "engine/scene/scene.h"

namespace tween {
namespace {
// Returns all steps that aren't part of a sequence and haven't ended, in the order of their start. While
// moveTweens() runs, steps that have ended or were added to a sequence are replaced by null.
List<Ptr<Step>>& independentSteps() {
  static auto* steps = new List<Ptr<Step>>;
  return *steps;
}

void addIndependentStep(const Ptr<Step>& step) {
  if (!independentSteps().has(step)) independentSteps().push_back(step);
}

// Marks a step as over, and continues the coroutines that wait for its end. Doesn't call `whenDone`.
void markAsOver(Step& step) {
  step.state = Step::over;
  step.waiting.resumeAll();
}

// Ends a step early, without calling `whenDone`. It can't be restarted any more.
void endEarly(Step& step) {
  step.interrupt();
  step.isKept = false;
  if (step.state != Step::over) markAsOver(step);
}

// Moves a step by the length of this frame. Ends it if its owner or the object that it changes has
// been destroyed.
void advance(Step& step) {
  if (step.isLost()) {
    endEarly(step);
    return;
  }
  if (step.state != Step::running) return;

  // If the step was started during this frame, only count the time since then.
  double seconds = std::min(gameClock.frame, gameClock.game - step.startedAt);
  double time = step.time() + seconds;
  bool hasThrown = !catchAndLog("tween", [&] { step.passTo(time); });
  if (hasThrown) markAsOver(step);  // not endEarly(), so that restart() can play it again
}

// Moves all steps, once a frame, and removes those that have ended or were added to a sequence.
void moveTweens() {
  auto& steps = independentSteps();
  auto mustLeave = [](const Step& step) {
    bool isInSequence = step.state == Step::placed;  // the sequence moves it
    return isInSequence || step.state == Step::over;
  };

  size_t count = steps.size();  // steps that callbacks add meanwhile wait for the next frame
  for (size_t i = 0; i < count; ++i) {
    auto step = steps[i];

    // Remove a paused tween that nobody can resume, because only this list and the local variable refer to it.
    bool isForgotten = step->state == Step::paused && step.use_count() == 2;
    if (isForgotten) {
      steps[i] = nullptr;
      continue;
    }

    if (!mustLeave(*step)) advance(*step);
    if (mustLeave(*step)) steps[i] = nullptr;
  }
  std::erase(steps, nullptr);
}
FrameStep tweenStep(Phase::tweens, moveTweens);

// Calls action(tween) for every tween that changes this object, isn't over and isn't part of a sequence.
template <class Action>
void forEachTweenOf(const TweenTarget& target, const Action& action) {
  const SceneObject* object = target;
  if (!object) return;

  List<Ptr<Step>> steps = independentSteps();  // a copy, since the action may start other tweens
  for (const auto& step : steps) {
    if (!step) continue;  // moveTweens() is running, and has removed it
    bool isAlive = step->state == Step::running || step->state == Step::paused;
    if (isAlive && step->target() == object) action(Tween(step));
  }
}
}  // namespace

void Step::start() {
  state = running;
  startedAt = gameClock.game;
  setDelay(delay);
}

// Shows the step as it is at this time, and ends it if this is its last moment. Returns false if the step has ended
// now or before, or if a callback has moved it to another time.
bool Step::moveTo(double time) {
  if (time > total() - timeTolerance) time = total();
  if (!canMoveTo(time)) return false;

  bool wasInterrupted = !showAt(time);  // by a callback
  if (wasInterrupted) return false;
  if (time < total()) return true;

  finish();
  return false;
}

// Returns whether the step can be moved to this time. It can't if it is over, if its owner or its target has been
// destroyed, or if it already stands at its end and would have to stay there.
bool Step::canMoveTo(double time) const {
  if (state == over || isLost()) return false;

  // A step that stands at its end can't go on. But if it is part of a sequence, the sequence can still move it
  // back.
  bool isAlreadyAtEnd = hasReachedEnd && time >= total();
  return !isAlreadyAtEnd;
}

// Moves the step to this time and shows it. This can run callbacks. Returns false if one of them has ended the step
// or moved it to another time.
bool Step::showAt(double time) {
  ++moveCount_;
  unsigned countBefore = moveCount_;

  time_ = time;
  bool isDelayed = time < 0;
  if (!isDelayed) showRoundAt(time);

  bool isInterrupted = moveCount_ != countBefore;
  return !isInterrupted;
}

// Shows the step as it is at this time. `time` is measured from the start of the first round.
void Step::showRoundAt(double time) {
  int round = length > 0 ? static_cast<int>((time + timeTolerance) / length) : 0;
  if (rounds >= 0) round = std::min(round, rounds - 1);

  double timeInRound = std::clamp(time - round * length, 0.0, length);
  bool isWayBack = isBackAndForth && round % 2 != 0;
  show(round, isWayBack ? length - timeInRound : timeInRound);
}

// Called when the step has reached its end.
void Step::finish() {
  hasReachedEnd = true;
  if (state != placed) state = over;  // a sequence can still move a placed step back
  if (whenDone) catchAndLog("tween", whenDone);

  // If `whenDone` has restarted the step, hasReachedEnd is false, and the coroutines wait for the new end.
  if (hasReachedEnd) waiting.resumeAll();
}

// Moves the step to the time `goal`, but stops at every callback on the way. So the callbacks of a sequence run in
// the right order, even if several of them are due in a long frame.
void Step::passTo(double goal) {
  bool canContinue = true;
  while (canContinue) {
    double next = std::min(nextStop(time_), goal);
    canContinue = moveTo(next) && next < goal;
  }
}

void Step::sendBack() {
  interrupt();
  if (!isLost()) showStart();
  time_ = 0;
  hasReachedEnd = false;
}

bool isRunning(const TweenTarget& target) {
  bool found = false;
  forEachTweenOf(target, [&](const Tween& tween) {
    if (tween.isPlaying()) found = true;
  });
  return found;
}
void completeAll(const TweenTarget& target) {
  forEachTweenOf(target, [](const Tween& tween) { tween.complete(); });
}
void killAll(const TweenTarget& target) {
  forEachTweenOf(target, [](const Tween& tween) { tween.kill(); });
}
void resetAll(const TweenTarget& target) {
  forEachTweenOf(target, [](const Tween& tween) { tween.reset(); });
}
}  // namespace tween

using tween::Step;

// An empty tween has no queue, but the constructor of Wait needs one. Returns a queue in which nobody ever waits,
// because await_ready() is true for an empty tween.
task::Queue& Tween::Wait::none() {
  static task::Queue none;
  return none;
}

Tween::Tween(Ptr<Step> step) : step_(std::move(step)) {}

Tween Tween::started(Ptr<Step> step) {
  step->start();
  tween::independentSteps().push_back(step);
  return Tween(std::move(step));
}

void Tween::setRounds(int rounds, bool isBackAndForth) const {
  step_->rounds = rounds;
  step_->isBackAndForth = isBackAndForth;
}

void Tween::stop() const {
  if (isPlaying()) step_->state = Step::paused;
}

void Tween::play() const {
  bool isPaused = step_ && step_->state == Step::paused;
  if (!isPaused) return;

  step_->state = Step::running;
  step_->startedAt = gameClock.game;
  tween::addIndependentStep(step_);
}

// Plays the tween again from its start.
void Tween::restart() const {
  if (!step_ || step_->state == Step::placed) return;
  bool isDiscarded = step_->state == Step::over && !step_->isKept;  // keep() allows a restart after the end
  if (isDiscarded) return;

  step_->sendBack();
  step_->start();
  tween::addIndependentStep(step_);  // does nothing if the tween is still running
}

void Tween::complete() const {
  auto step = step_;  // a copy, because a callback may assign another tween to this variable
  if (!step || step->state == Step::over) return;

  bool isEndless = step->total() == tween::never;
  if (!isEndless) step->passTo(step->total());
}

void Tween::kill() const {
  auto step = step_;  // a copy, because a waiting coroutine may assign another tween to this variable
  if (step) tween::endEarly(*step);
}

void Tween::reset() const {
  bool isOver = !step_ || step_->state == Step::over;
  if (!isOver) step_->sendBack();
  kill();
}
