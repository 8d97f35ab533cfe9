#include "engine/ui/scroll_view.h"

#include "engine/core/clock.h"
#include "engine/draw/draw_list.h"
#include "engine/scene/scene.h"
#include "engine/ui/layout.h"

DESCRIBE_COMPONENT(ScrollView);
DESCRIBE_COMPONENT(ScrollFade);

namespace {
// Sliding, after the finger is lifted. Speeds are in pixels a second.
constexpr float speedKeptPerSecond = 0.135f;  // after a second, this fraction of the speed remains
constexpr float minSpeed = 15;              // slower content stops
constexpr float minVisibleSpeed = 60;       // slower content seems to stand still, so it can be pressed
constexpr double restBeforeRelease = 0.1;   // if the finger rests this long before it is lifted, nothing slides

// How the content springs back after it was pulled beyond its end. Distances are in pixels.
constexpr float springSeconds = 0.08f;  // after this time, the content has moved about two thirds of the way back
constexpr float springEnd = 0.5f;  // a shorter way back is done in one step
constexpr float pullResistance = 0.55f;  // 0: the content doesn't move beyond its end; see withResistance()
constexpr float roundingError = 0.01f;   // a smaller gap isn't closed, or the content would never come to rest

// How the speed of the finger is measured. The content slides on with this speed when the finger is lifted.
constexpr float speedUpdatesPerSecond = 20;  // the speed is an average over about 1/20 second
constexpr float minSecondsPerDrag = 0.004f;  // two events in a shorter time would give a much too high speed

constexpr float pixelsPerWheelStep = 120;

Turns<ScrollView>& activeViews() {
  static auto* views = new Turns<ScrollView>;
  return *views;
}
FrameStep step(Phase::camera, [] { activeViews().each([](ScrollView& view) { view.updateScrolling(); }); });

// Returns how far the content moves when a finger pulls it by `distance` beyond its end. The further it is
// pulled, the less it moves, and never further than the size of the view.
float withResistance(float distance, float viewSize) {
  if (distance == 0 || viewSize <= 0) return 0;

  float pull = std::abs(distance) * pullResistance / viewSize;
  float moved = (1 - 1 / (pull + 1)) * viewSize;
  return std::copysign(moved, distance);
}

// Returns how far the range from `low` to `high` must move to be inside the view.
float movementIntoView(float low, float high, float viewLow, float viewHigh) {
  if (high > viewHigh) return viewHigh - high;
  if (low < viewLow) return viewLow - low;
  return 0;
}

// Returns how far the content must move to fill the view, so that there is no gap at its ends. The content must
// be larger than the view.
float movementToFill(float low, float high, float viewLow, float viewHigh) {
  if (low > viewLow) return viewLow - low;
  if (high < viewHigh) return viewHigh - high;
  return 0;
}

float withoutRoundingError(float distance) { return std::abs(distance) < roundingError ? 0 : distance; }
}  // namespace

void ScrollView::created() {
  if (!content_ && !object().children().empty()) content_ = object().children().front();
}

void ScrollView::activated() { activeViews().join(this); }

void ScrollView::deactivated() {
  activeViews().leave(this);
  stop();
  fingers_.clear();
}

// ---- The position of the content

// Returns the content's rectangle in the space of the view.
Box ScrollView::contentBox() const {
  auto toView = object().toWorld().inverse() * content_->toWorld();
  Box own = content_->box();
  return {toView * own.min, toView * own.max};
}

// If the content was pulled beyond one of its ends, there is an empty gap in the view. Returns the movement that
// closes this gap. Content that is smaller than the view is moved to the upper left corner.
Vec2 ScrollView::movementBack() const {
  Box view = object().box();
  Box content = contentBox();
  Vec2 movement{movementToFill(content.min.x, content.max.x, view.min.x, view.max.x),
                movementToFill(content.min.y, content.max.y, view.min.y, view.max.y)};

  bool fitsWidth = content.size().x <= view.size().x;
  bool fitsHeight = content.size().y <= view.size().y;
  if (fitsWidth) movement.x = view.min.x - content.min.x;
  if (fitsHeight) movement.y = view.max.y - content.max.y;

  return inScrollDirections({withoutRoundingError(movement.x), withoutRoundingError(movement.y)});
}

// Removes the part of a movement that the view doesn't allow: the horizontal part if it only scrolls up and down,
// and the vertical part if it only scrolls sideways.
Vec2 ScrollView::inScrollDirections(Vec2 movement) const {
  return {horizontal_ ? movement.x : 0, vertical_ ? movement.y : 0};
}

void ScrollView::moveBy(Vec2 movement) {
  if (movement != Vec2{}) content_->setPosition(content_->position() + movement);
}

void ScrollView::stayWithinEnds() {
  if (movement_ != ScrollMovement::free) moveBy(movementBack());
}

void ScrollView::setContentPosition(Vec2 position) {
  stop();
  content_->setPosition(position);
}

// Scrolls a list down by `distance` from its top. At the top, the content's y position is 0. Scrolling down moves
// the content up, so its y position becomes `distance`.
void ScrollView::jumpTo(float distance) { setContentPosition({contentPosition().x, withinEnds(distance)}); }

// Returns how far the content is scrolled: {0, 0} is its lower left end, {1, 1} its upper right end.
Vec2 ScrollView::share() const {
  if (!content_) return {};

  Box view = object().box();
  Box content = contentBox();
  Vec2 hidden = content.size() - view.size();

  // Content that fits into the view is at its left end (0) and at its upper end (1).
  float x = hidden.x > 0 ? (view.min.x - content.min.x) / hidden.x : 0;
  float y = hidden.y > 0 ? (view.min.y - content.min.y) / hidden.y : 1;
  return {x, y};
}

// Scrolls the content: {0, 0} shows its lower left end, {1, 1} its upper right end.
void ScrollView::setShare(Vec2 share) {
  if (!content_) return;
  stop();
  layoutNow();

  Box view = object().box();
  Box content = contentBox();
  Vec2 hidden = content.size() - view.size();
  Vec2 wantedMin = view.min - hidden * share;  // where the content's lower left corner must be
  Vec2 movement = wantedMin - content.min;

  // Content that fits into the view isn't moved.
  if (hidden.x <= 0) movement.x = 0;
  if (hidden.y <= 0) movement.y = 0;
  moveBy(inScrollDirections(movement));
}

void ScrollView::show(const SceneObject& part, float margin) {
  stop();
  layoutNow();

  auto toView = object().toWorld().inverse() * part.toWorld();
  Vec2 low = toView * part.box().min - Vec2{margin, margin};
  Vec2 high = toView * part.box().max + Vec2{margin, margin};
  Box view = object().box();
  moveBy(inScrollDirections({movementIntoView(low.x, high.x, view.min.x, view.max.x),
                             movementIntoView(low.y, high.y, view.min.y, view.max.y)}));
  stayWithinEnds();
}

// ---- The player moves the content

bool ScrollView::interceptTouch(const Pointer&) {
  bool wasSliding = velocity_.length() > minVisibleSpeed;
  stop();
  return wasSliding;
}

bool ScrollView::takesDrag(Vec2 direction) const {
  if (!content_) return false;
  bool isHorizontal = std::abs(direction.x) > std::abs(direction.y);
  return isHorizontal ? horizontal_ : vertical_;
}

// Begins to scroll. content_ isn't null here, because takesDrag() has just returned true.
void ScrollView::dragBegan(const Pointer& pointer) {
  fingers_.push_back(pointer.finger);
  bool isFirstFinger = fingers_.size() == 1;
  if (!isFirstFinger) return;

  onDragBegin();
  stop();
  dragStart_ = content_->position();
  dragDistance_ = {};
  dragSpeed_ = {};
  lastDragTime_ = gameClock.real;
}

// Moves the content with the finger.
void ScrollView::dragged(const Pointer& pointer) {
  if (!content_) return;
  bool isFirstFinger = !fingers_.empty() && fingers_.front() == pointer.finger;
  if (!isFirstFinger) return;

  // Count the position from the start of the drag. The present position contains the corrections that are made
  // below, and they would add up.
  Vec2 step = inScrollDirections(pointer.moved);
  dragDistance_ += step;
  content_->setPosition(dragStart_ + dragDistance_);

  if (movement_ == ScrollMovement::clamped) moveBy(movementBack());
  if (movement_ == ScrollMovement::elastic) resistPull();

  measureDragSpeed(step);
}

// If the finger has pulled the content beyond its end, moves it back by a part of the way. So the content seems to
// resist the finger.
void ScrollView::resistPull() {
  Vec2 wholeGap = movementBack();  // between the end of the content and the edge of the view
  Vec2 remainingGap{withResistance(wholeGap.x, viewSize().x), withResistance(wholeGap.y, viewSize().y)};
  moveBy(wholeGap - remainingGap);
}

// Updates the speed with which the content slides on when the finger is lifted. It is an average over the last
// movements, because single events are uneven.
void ScrollView::measureDragSpeed(Vec2 step) {
  float time = std::max(minSecondsPerDrag, static_cast<float>(gameClock.real - lastDragTime_));
  lastDragTime_ = gameClock.real;

  Vec2 currentSpeed = step / time;
  float weight = std::min(1.f, time * speedUpdatesPerSecond);
  dragSpeed_ = mix(dragSpeed_, currentSpeed, weight);
}

// Lets the content slide on when the last finger is lifted. If another finger still drags the view, the content
// follows that finger from now on.
void ScrollView::dragEnded(const Pointer& pointer) {
  bool wasDragging = std::erase(fingers_, pointer.finger) > 0;
  if (!wasDragging || !fingers_.empty()) return;

  onDragEnd();
  bool hasRested = gameClock.real - lastDragTime_ >= restBeforeRelease;
  if (inertia_ && !hasRested) velocity_ = dragSpeed_;
}

// The mouse wheel turns. `steps` are positive for up and right.
bool ScrollView::rolled(Vec2 steps) {
  if (!content_) return false;

  // Most mouse wheels only turn up and down. So in a view that only scrolls sideways, turning down (a negative y)
  // scrolls to the right (a positive x).
  bool turnsOnlyVertically = steps.x == 0;
  if (!vertical_ && turnsOnlyVertically) steps.x = -steps.y;

  // The content moves in the opposite direction: to show what is further up, it must move down.
  Vec2 contentSteps = inScrollDirections(steps) * -1;
  stop();
  moveBy(contentSteps * pixelsPerWheelStep);
  stayWithinEnds();
  return true;  // a view around this one doesn't scroll, even if this one is at its end
}

// ---- Every frame

// Called in each frame. Lets the content slide on, and reports if it has moved.
void ScrollView::updateScrolling() {
  if (!content_) return;

  auto time = static_cast<float>(gameClock.realFrame);  // in seconds, since the last frame
  if (fingers_.empty() && time > 0) slide(time);

  Vec2 position = content_->position();
  if (position == lastPosition_) return;

  bool isFirstFrame = std::isnan(lastPosition_.x);
  lastPosition_ = position;
  if (!isFirstFrame) onScroll(share());
}

// Lets the content slide on for this time, and slows it down.
void ScrollView::slide(float time) {
  moveBy(velocity_ * time);
  velocity_ = velocity_ * std::pow(speedKeptPerSecond, time);
  if (velocity_.length() < minSpeed) stop();
  if (movement_ != ScrollMovement::free) springBack(time);
}

// If the player has pulled the content too far, there is a gap at one edge of the view. Closes a part of this gap
// in each frame, or the whole gap at once if the content is clamped.
void ScrollView::springBack(float time) {
  Vec2 wayBack = movementBack();
  bool isBeyondEnd = wayBack != Vec2{};
  if (!isBeyondEnd) return;

  bool movesAtOnce = movement_ == ScrollMovement::clamped || wayBack.length() < springEnd;
  float fraction = movesAtOnce ? 1 : 1 - std::exp(-time / springSeconds);
  moveBy(wayBack * fraction);
  if (wayBack.x != 0) velocity_.x = 0;
  if (wayBack.y != 0) velocity_.y = 0;
}

// ---- ScrollFade

// Draws a strip at the upper and the lower edge. Near an end of the content, the strip at this edge gets thinner,
// and finally disappears.
void ScrollFade::draw(DrawList& list) {
  auto view = object().above<ScrollView>();
  float hidden = view->content().size().y - view->viewSize().y;
  float scrolled = view->share().y;  // 0 if the view shows the lower end of the content, 1 if it shows the upper end
  float hiddenBelow = hidden * scrolled;
  float hiddenAbove = hidden - hiddenBelow;

  Box box = object().box();
  if (hiddenAbove > 0) drawStrip(list, above_, box.max.y, box.max.y - std::min(height_, hiddenAbove));
  if (hiddenBelow > 0) drawStrip(list, below_, box.min.y, box.min.y + std::min(height_, hiddenBelow));
}

// Draws a strip that is solid at `edge` and invisible at `inner`.
void ScrollFade::drawStrip(DrawList& list, const Color& ground, float edge, float inner) const {
  Box box = object().box();
  Color clear = ground.withAlpha(0);
  DrawList::MeshPoint points[] = {{{box.min.x, edge}, {}, ground},
                                  {{box.max.x, edge}, {}, ground},
                                  {{box.max.x, inner}, {}, clear},
                                  {{box.min.x, inner}, {}, clear}};
  constexpr uint16_t corners[] = {0, 1, 2, 0, 2, 3};
  list.mesh({}, points, corners);
}
