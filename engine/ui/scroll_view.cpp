#include "engine/ui/scroll_view.h"

#include "engine/core/clock.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(ScrollView);

namespace {
constexpr float slowing = 0.135f;          // share of the speed that is left after a second
constexpr float slowest = 15;              // pixels a second
constexpr float still = 60;                // to the eye
constexpr float springSeconds = 0.08f;     // in which about two thirds of the way back are done
constexpr float pullLimit = 0.55f;         // the further it is pulled, the less it follows
constexpr float smallestWay = 0.01f;       // pixels
constexpr float wheelStep = 120;           // pixels
constexpr double restBeforeRelease = 0.1;  // a finger that stood still so long doesn't throw

Turns<ScrollView>& views() {
  static auto* views = new Turns<ScrollView>;
  return *views;
}
FrameStep step(Phase::camera, [] { views().each([](ScrollView& view) { view.step(); }); });

// How far it gives way when it is pulled by `way` beyond an end.
float stretched(float way, float view) {
  if (way == 0 || view <= 0) return 0;
  return std::copysign((1 - 1 / (std::abs(way) * pullLimit / view + 1)) * view, way);
}
}  // namespace

void ScrollView::created() {
  if (!content_ && !object().children().empty()) content_ = object().children().front();
}

void ScrollView::activated() { views().join(this); }

void ScrollView::deactivated() {
  views().leave(this);
  stop();
  fingers_.clear();
}

Box ScrollView::contentBox() const {
  auto toView = object().toWorld().inverse() * content_->toWorld();
  Box own = content_->box();
  return {toView * own.min, toView * own.max};
}

// Content that is smaller than the view stands at its top and left.
Vec2 ScrollView::missing(const Box& content) const {
  Box view = object().box();
  Vec2 way;
  if (content.size().x <= view.size().x || content.min.x > view.min.x) way.x = view.min.x - content.min.x;
  else if (content.max.x < view.max.x) way.x = view.max.x - content.max.x;
  if (content.size().y <= view.size().y || content.max.y < view.max.y) way.y = view.max.y - content.max.y;
  else if (content.min.y > view.min.y) way.y = view.min.y - content.min.y;
  auto real = [](float part) { return std::abs(part) < smallestWay ? 0 : part; };      // not what rounding leaves
  return {horizontal_ ? real(way.x) : 0, vertical_ ? real(way.y) : 0};
}

void ScrollView::moveBy(Vec2 way) {
  if (way != Vec2{}) content_->setPosition(content_->position() + way);
}

void ScrollView::setContentPosition(Vec2 position) {
  stop();
  content_->setPosition(position);
}

Vec2 ScrollView::share() const {
  if (!content_) return {};
  Box view = object().box(), content = contentBox();
  Vec2 room = content.size() - view.size();
  return {room.x > 0 ? (view.min.x - content.min.x) / room.x : 0,
          room.y > 0 ? (view.min.y - content.min.y) / room.y : 1};
}

void ScrollView::jumpTo(float way) {
  stop();
  setContentPosition({contentPosition().x, within(way)});
}

void ScrollView::setShare(Vec2 share) {
  if (!content_) return;
  stop();
  layoutNow();
  Box view = object().box(), content = contentBox();
  Vec2 room = content.size() - view.size(), way = view.min - content.min - room * share;
  if (!horizontal_ || room.x <= 0) way.x = 0;
  if (!vertical_ || room.y <= 0) way.y = 0;
  moveBy(way);
}

void ScrollView::show(const SceneObject& part, float margin) {
  stop();
  layoutNow();
  auto toView = object().toWorld().inverse() * part.toWorld();
  Vec2 low = toView * part.box().min - Vec2{margin, margin}, high = toView * part.box().max + Vec2{margin, margin};
  Box view = object().box();
  auto needed = [](float low, float high, float from, float to) {
    return high > to ? to - high : low < from ? from - low : 0;
  };
  moveBy({horizontal_ ? needed(low.x, high.x, view.min.x, view.max.x) : 0,
          vertical_ ? needed(low.y, high.y, view.min.y, view.max.y) : 0});
  if (movement_ != ScrollMovement::free) moveBy(missing(contentBox()));
}

bool ScrollView::takesDrag(Vec2 direction) const {
  if (!content_) return false;
  return std::abs(direction.x) > std::abs(direction.y) ? horizontal_ : vertical_;
}

bool ScrollView::touched(const Pointer&) {
  bool wasSliding = velocity_.length() > still;
  stop();
  return wasSliding;
}

void ScrollView::dragBegan(const Pointer& pointer) {
  fingers_.push_back(pointer.finger);
  if (fingers_.size() > 1) return;
  onDragBegin();
  velocity_ = dragSpeed_ = dragWay_ = {};
  dragStart_ = content_->position();
  lastDrag_ = gameClock.real;
}

// The content follows the finger; beyond an end it follows less and less.
void ScrollView::dragged(const Pointer& pointer) {
  if (fingers_.empty() || fingers_.front() != pointer.finger || !content_) return;
  Vec2 step = pointer.moved * Vec2{horizontal_ ? 1.f : 0.f, vertical_ ? 1.f : 0.f};
  dragWay_ += step;
  content_->setPosition(dragStart_ + dragWay_);
  Vec2 back = missing(contentBox());
  if (movement_ == ScrollMovement::clamped) moveBy(back);
  if (movement_ == ScrollMovement::elastic)
    moveBy(back - Vec2{stretched(back.x, viewSize().x), stretched(back.y, viewSize().y)});
  float time = std::max(0.004f, static_cast<float>(gameClock.real - lastDrag_));
  dragSpeed_ = mix(dragSpeed_, step / time, std::min(1.f, time * 20));
  lastDrag_ = gameClock.real;
}

// The next finger goes on where the first has let go.
void ScrollView::dragEnded(const Pointer& pointer) {
  if (!std::erase(fingers_, pointer.finger) || !fingers_.empty()) return;
  onDragEnd();
  if (inertia_ && gameClock.real - lastDrag_ < restBeforeRelease) velocity_ = dragSpeed_;
}

bool ScrollView::rolled(Vec2 steps) {
  if (!content_) return false;
  if (!vertical_ && !steps.x) steps.x = -steps.y;
  stop();
  moveBy(Vec2{horizontal_ ? -steps.x : 0, vertical_ ? -steps.y : 0} * wheelStep);
  if (movement_ != ScrollMovement::free) moveBy(missing(contentBox()));
  return true;
}

void ScrollView::step() {
  if (!content_) return;
  auto time = static_cast<float>(gameClock.realFrame);
  if (fingers_.empty() && time > 0) {
    moveBy(velocity_ * time);
    velocity_ = velocity_ * std::pow(slowing, time);
    if (velocity_.length() < slowest) velocity_ = {};
    Vec2 back = movement_ == ScrollMovement::free ? Vec2{} : missing(contentBox());
    if (back != Vec2{}) {
      bool isNear = movement_ == ScrollMovement::clamped || back.length() < 0.5f;
      moveBy(isNear ? back : back * (1 - std::exp(-time / springSeconds)));
      if (back.x) velocity_.x = 0;
      if (back.y) velocity_.y = 0;
    }
  }
  Vec2 now = content_->position();
  if (now == told_) return;
  bool isFirst = std::isnan(told_.x);
  told_ = now;
  if (!isFirst) onScroll(share());
}
