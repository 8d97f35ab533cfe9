#include "engine/motion/sequence.h"

namespace tween {
void Timeline::add(Ptr<Step> step, double at) {
  if (step->rounds < 0) step->rounds = 1;
  at = std::max(at + step->delay, 0.0);
  step->state = placed;
  step->setDelay(0);
  length = std::max(length, at + step->total());
  auto later = std::upper_bound(places_.begin(), places_.end(), at,
                                [](double at, const Place& place) { return at < place.start; });
  places_.insert(later, {at, std::move(step)});
}

void Timeline::append(Ptr<Step> step) {
  double delay = step->delay;
  double start = std::max(length + delay, 0.0);
  add(std::move(step), length);
  lastStart_ = start;
}

void Timeline::interrupt() {
  Step::interrupt();
  for (const auto& place : places_) place.step->interrupt();
}

bool Timeline::isLost() const {
  if (Step::isLost()) return true;
  bool anyLost = false;
  for (const auto& place : places_) {
    if (place.step->isLost()) anyLost = true;
    else if (place.step->hasTarget()) return false;
  }
  return anyLost;
}

bool Timeline::hasTarget() const {
  return std::any_of(places_.begin(), places_.end(), [](const Place& place) { return place.step->hasTarget(); });
}

double Timeline::nextMoment(double after) const {
  if (length <= 0 || after < 0) return Step::nextMoment(after);
  int round = static_cast<int>((after + sameMoment) / length);
  double roundStart = round * length, inside = after - roundStart, next = length;
  if (curve.isLinear() && !isBackAndForth)
    for (const auto& place : places_) {
      if (place.start > inside + sameMoment) {
        next = std::min(next, place.start);
        break;
      }
      next = std::min(next, place.start + place.step->nextMoment(inside - place.start));
    }
  return next + roundStart > after + sameMoment ? next + roundStart : HUGE_VAL;
}

void Timeline::show(int round, double time) {
  if (round != std::exchange(round_, round) && !isBackAndForth) {
    if (!moveForward(length)) return;
    showStart();
    round_ = round;
  }
  if (!curve.isLinear() && length > 0) time = curve.at(static_cast<float>(time / length)) * length;
  if (time >= shown_) moveForward(time);
  else moveBack(time);
}

bool Timeline::moveForward(double time) {
  shown_ = time;
  unsigned move = moves();
  for (size_t i = 0; i < places_.size() && places_[i].start <= time + sameMoment; ++i) {
    places_[i].step->moveTo(std::max(time - places_[i].start, 0.0));
    if (move != moves()) return false;
  }
  return true;
}

void Timeline::moveBack(double time) {
  shown_ = time;
  for (size_t i = places_.size(); i-- > 0;) {
    auto& [start, step] = places_[i];
    if (start <= time) step->moveTo(time - start);
    else if (step->time() > 0 || step->isDone) step->sendBack();
  }
}

void Timeline::showStart() {
  for (size_t i = places_.size(); i-- > 0;) places_[i].step->sendBack();
  shown_ = 0;
  round_ = 0;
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
  auto moment = make<tween::Step>();
  moment->whenDone = std::move(callback);
  timeline().add(std::move(moment), at);
  return *this;
}
