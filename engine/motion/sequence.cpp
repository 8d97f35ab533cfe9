#include "engine/motion/sequence.h"

namespace tween {
// Adds a step that starts at this time, moved by its own delay.
void Timeline::add(Ptr<Step> step, double at) {
  bool isEndless = step->rounds < 0;
  if (isEndless) step->rounds = 1;  // otherwise the sequence would never end

  double start = std::max(at + step->delay, 0.0);
  step->setDelay(0);
  step->state = placed;
  length = std::max(length, start + step->total());

  // Steps with the same start stay in the order in which they were added.
  auto isBefore = [](double start, const Entry& entry) { return start < entry.start; };
  auto next = std::upper_bound(entries_.begin(), entries_.end(), start, isBefore);
  entries_.insert(next, {start, std::move(step)});
}

void Timeline::append(Ptr<Step> step) {
  double start = std::max(length + step->delay, 0.0);
  add(std::move(step), length);
  lastStart_ = start;
}

void Timeline::interrupt() {
  Step::interrupt();
  for (const auto& entry : entries_) entry.step->interrupt();
}

// A sequence is lost with its owner, or when everything that it changes has been destroyed. One that only has
// callbacks and pauses has nothing to lose.
bool Timeline::isLost() const {
  if (Step::isLost()) return true;

  bool hasLostStep = false;
  for (const auto& entry : entries_) {
    if (entry.step->isLost()) hasLostStep = true;
    else if (entry.step->hasTarget()) return false;
  }
  return hasLostStep;
}

bool Timeline::hasTarget() const {
  return std::any_of(entries_.begin(), entries_.end(), [](const Entry& entry) { return entry.step->hasTarget(); });
}

// Returns the next time at which a step starts or has a callback, or at which a round ends.
double Timeline::nextMoment(double after) const {
  if (length <= 0 || after < 0) return Step::nextMoment(after);

  int round = static_cast<int>((after + sameMoment) / length);
  double roundStart = round * length;
  double next = nextMomentInRound(after - roundStart) + roundStart;
  return next > after + sameMoment ? next : HUGE_VAL;
}

double Timeline::nextMomentInRound(double after) const {
  // With a curve, or backwards, the steps don't run in the order of time. Then only the end of the round counts.
  bool runsInOrder = curve.isLinear() && !isBackAndForth;
  if (!runsInOrder) return length;

  double next = length;
  for (const auto& [start, step] : entries_) {
    bool isStillToCome = start > after + sameMoment;
    if (isStillToCome) return std::min(next, start);
    next = std::min(next, start + step->nextMoment(after - start));
  }
  return next;
}

void Timeline::show(int round, double time) {
  bool isNewRound = round != shownRound_;
  shownRound_ = round;

  // A new round starts from the beginning, after the last one has come to its end.
  // Back and forth it just turns round.
  if (isNewRound && !isBackAndForth) {
    bool isInterrupted = !moveForward(length);
    if (isInterrupted) return;
    showStart();
    shownRound_ = round;
  }

  if (!curve.isLinear() && length > 0) time = curve.at(static_cast<float>(time / length)) * length;
  if (time >= shownTime_) moveForward(time);
  else moveBack(time);
}

// Returns false if a callback has moved or ended the sequence itself.
bool Timeline::moveForward(double time) {
  shownTime_ = time;
  unsigned movesBefore = moves();
  for (size_t i = 0; i < entries_.size() && entries_[i].start <= time + sameMoment; ++i) {
    entries_[i].step->moveTo(std::max(time - entries_[i].start, 0.0));
    if (moves() != movesBefore) return false;
  }
  return true;
}

void Timeline::moveBack(double time) {
  shownTime_ = time;
  for (size_t i = entries_.size(); i-- > 0;) {
    auto& [start, step] = entries_[i];
    bool hasBegun = step->time() > 0 || step->isDone;
    if (start <= time) step->moveTo(time - start);
    else if (hasBegun) step->sendBack();
  }
}

void Timeline::showStart() {
  // Backwards, so that of several steps that change the same value the first one sets it last.
  for (size_t i = entries_.size(); i-- > 0;) entries_[i].step->sendBack();
  shownTime_ = 0;
  shownRound_ = 0;
}
}  // namespace tween

Sequence::Sequence(Object* owner) : Tween(started(make<tween::Timeline>())) { step_->bindTo(owner); }

Sequence Sequence::append(Tween tween) const {
  if (tween) timeline().append(tween.step_);
  return *this;
}

Sequence Sequence::join(Tween tween) const { return insert(timeline().lastStart(), std::move(tween)); }

Sequence Sequence::insert(double at, Tween tween) const {
  if (tween) timeline().add(tween.step_, at);
  return *this;
}

Sequence Sequence::interval(double seconds) const {
  timeline().length += seconds;
  return *this;
}

Sequence Sequence::call(std::function<void()> callback) const { return callAt(timeline().length, std::move(callback)); }

Sequence Sequence::callAt(double at, std::function<void()> callback) const {
  auto moment = make<tween::Step>();  // without a length, so it is done as soon as it starts
  moment->whenDone = std::move(callback);
  timeline().add(std::move(moment), at);
  return *this;
}
