#include "engine/motion/sequence.h"

namespace tween {
namespace {
// Returns when a step starts if it is added at the time `at`. A negative delay makes the step start earlier, but
// not before the sequence.
double startOf(const Step& step, double at) { return std::max(at + step.delay, 0.0); }
}  // namespace

// The steps of a Sequence, each with its start.
class Timeline : public Step {
 public:
  void add(Ptr<Step> step, double at);
  void append(Ptr<Step> step);
  double lastStart() const { return lastStart_; }

  void interrupt() override;
  double nextStop(double after) const override;
  bool isLost() const override;
  bool hasTarget() const override;

 protected:
  void show(int round, double time) override;
  void showStart() override;

 private:
  struct Entry {
    double start;
    Ptr<Step> step;
  };
  double nextStopInRound(double after) const;
  double withCurve(double time) const;
  bool moveForward(double time);
  void moveBack(double time);
  void returnToStart();

  List<Entry> entries_;   // in the order of their start
  double lastStart_ = 0;  // the start of the step that was appended last
  double shownTime_ = 0;  // within the round
  int shownRound_ = 0;
};

// Adds a step that starts at the time `at` of the sequence.
void Timeline::add(Ptr<Step> step, double at) {
  bool isEndless = step->rounds < 0;
  if (isEndless) step->rounds = 1;  // otherwise the sequence would never end

  double start = startOf(*step, at);
  step->setDelay(0);  // `start` contains it
  step->state = placed;
  length = std::max(length, start + step->total());

  // Steps with the same start stay in the order in which they were added.
  auto isBefore = [](double start, const Entry& entry) { return start < entry.start; };
  auto next = std::upper_bound(entries_.begin(), entries_.end(), start, isBefore);
  entries_.insert(next, {start, std::move(step)});
}

void Timeline::append(Ptr<Step> step) {
  lastStart_ = startOf(*step, length);
  add(std::move(step), length);
}

void Timeline::interrupt() {
  Step::interrupt();
  for (const auto& entry : entries_) entry.step->interrupt();
}

// Returns true if the sequence must end early, because its owner or all objects that it changes have been
// destroyed. A sequence that only has callbacks and pauses changes no objects, so it ends early only with its
// owner.
bool Timeline::isLost() const {
  bool isOwnerGone = Step::isLost();
  if (isOwnerGone) return true;

  // Callbacks and pauses have no object, so neither of these two conditions is true for them.
  auto hasLostObject = [](const Entry& entry) { return entry.step->isLost(); };
  auto stillHasObject = [](const Entry& entry) { return !entry.step->isLost() && entry.step->hasTarget(); };

  // This function is called often, and usually the first step still has its object. So look for that first.
  return std::ranges::none_of(entries_, stillHasObject) && std::ranges::any_of(entries_, hasLostObject);
}

bool Timeline::hasTarget() const {
  return std::any_of(entries_.begin(), entries_.end(), [](const Entry& entry) { return entry.step->hasTarget(); });
}

// Returns the next time after `after` at which passTo() must stop on its way: when a step starts, a callback may
// run, or a round ends. Without these stops, the callbacks of a long frame would still run, but perhaps in the
// wrong order. Returns `never` if there is no further stop.
double Timeline::nextStop(double after) const {
  // The time is below 0 during the delay of the sequence. Its first steps start at 0.
  bool isDelayed = after < -timeTolerance;
  if (isDelayed) return 0;

  bool runsInOneMoment = length <= 0;
  if (runsInOneMoment) return never;  // everything happens at the time 0, so there is no later stop

  int round = static_cast<int>((after + timeTolerance) / length);
  double roundStart = round * length;
  double next = nextStopInRound(after - roundStart) + roundStart;

  // Because of rounding errors, `next` can be the same moment as `after`. passTo() would then stop at this moment
  // again and again. So let it go on without stops for the rest of this frame. The next frame asks for the next
  // stop again.
  bool isLater = next > after + timeTolerance;
  return isLater ? next : never;
}

// Returns the next time within the round at which a step starts or a callback may run, or else the end of the
// round.
double Timeline::nextStopInRound(double after) const {
  // If the sequence has a curve or runs back and forth, the steps start at other times than those in entries_. So
  // passTo() can only stop at the end of the round. The callbacks still run, but if several are due in one frame,
  // their order may be wrong.
  bool areStartsKnown = curve.isLinear() && !isBackAndForth;
  if (!areStartsKnown) return length;

  double next = length;
  for (const auto& [start, step] : entries_) {
    bool startsLater = start > after + timeTolerance;
    if (startsLater) return std::min(next, start);  // all further steps start even later

    double nextOfStep = step->nextStop(after - start);  // `never` if the step has ended by then
    next = std::min(next, start + nextOfStep);
  }
  return next;
}

// Shows the sequence as it is at this time. A sequence can be repeated: `round` is the number of the repetition,
// and `time` begins at 0 in each. If the sequence runs back and forth, `time` runs backwards in every second round,
// from `length` to 0.
void Timeline::show(int round, double time) {
  bool isNewRound = round != shownRound_;
  shownRound_ = round;

  // First play the old round to its end, so that all of its callbacks run. A sequence that runs back and forth
  // doesn't need this: passTo() stops where it turns, so no callback is missed there.
  bool startsAgain = isNewRound && !isBackAndForth;
  if (startsAgain) {
    bool isInterrupted = !moveForward(/*time=*/length);  // a callback has moved or ended the sequence
    if (isInterrupted) return;
    returnToStart();
  }

  double timeOfSteps = withCurve(time);
  if (timeOfSteps >= shownTime_) moveForward(timeOfSteps);
  else moveBack(timeOfSteps);
}

// Applies the sequence's curve, which makes the sequence faster at some times and slower at others. If it begins
// fast, withCurve(1) can be 1.6: after 1 second, the steps are shown as they would be after 1.6 seconds without a
// curve.
double Timeline::withCurve(double time) const {
  bool hasCurve = !curve.isLinear() && length > 0;
  return hasCurve ? curve.at(static_cast<float>(time / length)) * length : time;
}

// Moves all steps that have started by this time. Returns false if one of their callbacks has moved or ended the
// sequence.
bool Timeline::moveForward(double time) {
  shownTime_ = time;
  unsigned moveCountBefore = moveCount();
  for (size_t i = 0; i < entries_.size(); ++i) {
    double start = entries_[i].start;
    bool hasStarted = start <= time + timeTolerance;
    if (!hasStarted) break;  // all further steps start even later

    // If a callback of the step moves or ends this sequence, moveCount() increases.
    entries_[i].step->moveTo(std::max(time - start, 0.0));
    bool isInterrupted = moveCount() != moveCountBefore;
    if (isInterrupted) return false;
  }
  return true;
}

// Moves all steps back to an earlier time. Steps that start later get the values from before their start. The last
// step comes first: if several steps change the same value, the first of them must be the last to write it, because
// only this one knows the value from before the sequence.
void Timeline::moveBack(double time) {
  shownTime_ = time;
  unsigned moveCountBefore = moveCount();
  for (size_t i = entries_.size(); i-- > 0;) {
    auto& [start, step] = entries_[i];
    bool hasStartedByThen = start <= time;
    if (hasStartedByThen) step->moveTo(time - start);
    else if (step->hasBegun()) step->sendBack();

    // If the step is itself a sequence, moveTo() can run callbacks, which can move or end this sequence.
    bool isInterrupted = moveCount() != moveCountBefore;
    if (isInterrupted) return;
  }
}

void Timeline::showStart() {
  returnToStart();
  shownRound_ = 0;
}

// Returns to the start of a round, and restores all values from before it. The last step comes first, so that the
// first one is the last to write a value: only this one knows the original value.
void Timeline::returnToStart() {
  for (size_t i = entries_.size(); i-- > 0;) entries_[i].step->sendBack();
  shownTime_ = 0;
}
}  // namespace tween

tween::Timeline& Sequence::timeline() const { return static_cast<tween::Timeline&>(*step_); }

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
  auto step = make<tween::Step>();  // without a length, so that it ends and calls `whenDone` as soon as it starts
  step->whenDone = std::move(callback);
  timeline().add(std::move(step), at);
  return *this;
}
