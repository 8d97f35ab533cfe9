#include "engine/motion/tween.h"

#include "engine/scene/scene.h"

namespace tween {
// All that stand on their own and aren't over, in the order of their start. They leave by leaving a gap.
static List<Ptr<Step>>& loose() {
  static auto* loose = new List<Ptr<Step>>;
  return *loose;
}

static void end(Step& step) {
  step.state = Step::over;
  step.waiting.resumeAll();
}

static void advance(Step& step) {
  if (step.isLost()) {
    step.interrupt();
    step.isKept = false;
    return end(step);
  }
  if (step.state != Step::running) return;
  double time = step.time() + std::min(gameClock.frame, gameClock.game - step.startedAt);
  if (!guarded("tween", [&] { step.passTo(time); })) end(step);
}

static void moveTweens() {
  auto& steps = loose();
  for (size_t i = 0, count = steps.size(); i < count; ++i) {
    auto step = steps[i];
    bool isForgotten = step->state == Step::paused && step.use_count() == 2;
    if (!isForgotten && step->state != Step::placed && step->state != Step::over) advance(*step);
    if (isForgotten || step->state == Step::placed || step->state == Step::over) steps[i] = nullptr;
  }
  std::erase(steps, nullptr);
}

static FrameStep tweens(Phase::tweens, moveTweens);

static void enrol(const Ptr<Step>& step) {
  if (!loose().has(step)) loose().push_back(step);
}

template <class Action>
static void eachOf(const TweenTarget& target, const Action& action) {
  const SceneObject* object = target;
  if (!object) return;
  for (const auto& step : List<Ptr<Step>>(loose()))
    if (step && (step->state == Step::running || step->state == Step::paused) && step->target() == object)
      action(Tween(step));
}

void Step::start() {
  state = running;
  startedAt = gameClock.game;
  setDelay(delay);
}

void Step::moveTo(double time) {
  if (time > total() - sameMoment) time = total();
  if (state == over || (isDone && time >= total()) || isLost()) return;
  unsigned move = ++moves_;
  time_ = time;
  if (time < 0) return;
  int round = length > 0 ? static_cast<int>((time + sameMoment) / length) : 0;
  if (rounds >= 0) round = std::min(round, rounds - 1);
  double inside = std::clamp(time - round * length, 0.0, length);
  show(round, isBackAndForth && round % 2 ? length - inside : inside);
  if (move != moves_ || time < total()) return;

  isDone = true;
  if (state != placed) state = over;
  if (whenDone) guarded("tween", whenDone);
  if (isDone) waiting.resumeAll();
}

void Step::passTo(double goal) {
  while (true) {
    double next = std::min(nextMoment(time_), goal);
    unsigned move = moves_ + 1;
    moveTo(next);
    if (move != moves_ || isDone || next >= goal) return;
  }
}

void Step::sendBack() {
  interrupt();
  if (!isLost()) showStart();
  time_ = 0;
  isDone = false;
}

bool isRunning(const TweenTarget& target) {
  bool found = false;
  eachOf(target, [&](const Tween& tween) { found |= tween.isPlaying(); });
  return found;
}
void completeAll(const TweenTarget& target) {
  eachOf(target, [](const Tween& tween) { tween.complete(); });
}
void killAll(const TweenTarget& target) {
  eachOf(target, [](const Tween& tween) { tween.kill(); });
}
void resetAll(const TweenTarget& target) {
  eachOf(target, [](const Tween& tween) { tween.reset(); });
}
}  // namespace tween

using tween::Step;

task::Queue& Tween::Wait::none() {
  static task::Queue none;
  return none;
}

Tween::Tween(Ptr<Step> step) : step_(std::move(step)) {}

Tween Tween::started(Ptr<Step> step) {
  step->start();
  tween::loose().push_back(step);
  return Tween(std::move(step));
}

void Tween::setRounds(int rounds, bool isBackAndForth) const {
  step_->rounds = rounds;
  step_->isBackAndForth = isBackAndForth;
}

void Tween::stop() const {
  if (step_ && step_->state == Step::running) step_->state = Step::paused;
}

void Tween::play() const {
  if (!step_ || step_->state != Step::paused) return;
  step_->state = Step::running;
  step_->startedAt = gameClock.game;
  tween::enrol(step_);
}

void Tween::restart() const {
  if (!step_ || step_->state == Step::placed || (step_->state == Step::over && !step_->isKept)) return;
  step_->sendBack();
  step_->start();
  tween::enrol(step_);
}

void Tween::complete() const {
  auto step = step_;
  if (step && step->state != Step::over && step->total() < HUGE_VAL) step->passTo(step->total());
}

void Tween::kill() const {
  auto step = step_;
  if (!step) return;
  step->interrupt();
  step->isKept = false;
  if (step->state != Step::over) tween::end(*step);
}

void Tween::reset() const {
  if (step_ && step_->state != Step::over) step_->sendBack();
  kill();
}
