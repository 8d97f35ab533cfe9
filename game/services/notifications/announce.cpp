#include "game/services/notifications/announce.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/files/global_setting_data.h"
#include "game/shell/main_controller.h"

DESCRIBE_COMPONENT(NotificationOverlay);
DESCRIBE_COMPONENT(Announce);

namespace {
using DragType = NotificationOverlay::DragType;

constexpr float hiddenY = 300;  // the position of the hidden panel, above its usual one
constexpr double slideSeconds = 0.5;
constexpr double minuteSeconds = 60;

// Returns the direction of a swipe, or `none` if it is shorter than `shortest`. A diagonal swipe counts as up or
// down.
DragType SwipeOf(Vec2 way, float shortest) {
  if (std::abs(way.y) > shortest) return way.y > 0 ? DragType::up : DragType::down;
  if (std::abs(way.x) > shortest) return way.x > 0 ? DragType::right : DragType::left;
  return DragType::none;
}
}  // namespace

// Shows the news. News about other players is ignored if other news was shown only a short time ago.
void Announce::Show(const Ptr<NotificationData>& data, bool isMy) {
  if (!data || !Instance) return;

  // `_showTime` is the earliest time at which the next news about another player may be shown.
  bool isTooEarly = gameClock.game < _showTime;
  if (!isMy && isTooEarly) return;

  double pause = GlobalSettingData::Instance()->server_announces_interval * minuteSeconds;
  _showTime = gameClock.game + pause;
  show(Instance->_otherPlayer, !isMy);
  Instance->_notification->Set(data);
}

void NotificationOverlay::Set(const Ptr<NotificationData>& data) {
  _body->setActive(true);
  _block->Set(data);
  _clickUpAction = [this, id = data->ProfileId] {
    _body->setActive(false);
    MainController::OpenProfile(id);
  };
  AnimationInit();
}

void NotificationOverlay::AnimationInit() {
  _sequence.kill();
  _body->setPosition({_body->position().x, hiddenY});
  _sequence = Sequence(this)
                  .append(moveYTo(_body, 0, slideSeconds).ease(Ease::linear))
                  .interval(GlobalSettingData::Instance()->server_announce_show_speed)
                  .then([this] { AnimationEnd(); });
}

void NotificationOverlay::AnimationEnd() {
  _clickUpAction = nullptr;
  _sequence.kill();
  _sequence = moveYTo(_body, hiddenY, slideSeconds).ease(Ease::expo_out).then([this] { _body->setActive(false); });
}

// Returns the area that reacts to touches: only the visible row, and not the whole screen that this object
// covers.
Box NotificationOverlay::reach(const SceneObject& object) const {
  const auto& row = _block->object();
  if (!row.isActive()) return nowhere;

  auto fromRowToObject = object.toWorld().inverse() * row.toWorld();
  return fromRowToObject.around(row.box());
}

void NotificationOverlay::pressed(const Pointer& pointer) {
  _startDrag = pointer.travelled;
  _isDrag = false;
}

// Reports a swipe whenever the finger has moved far enough since the last one. So one touch can have several.
void NotificationOverlay::dragged(const Pointer& pointer) {
  auto type = SwipeOf(pointer.travelled - _startDrag, _dragMin);
  if (type == DragType::none) return;

  _startDrag = pointer.travelled;  // where the next swipe begins
  _isDrag = true;
  OnDrag(type);
}

void NotificationOverlay::OnDrag(DragType type) {
  if (type == DragType::up && _clickUpAction) AnimationEnd();
}

// Called when the player lifts his finger. Opens the profile of the player whom the news is about, unless the
// touch was a swipe.
void NotificationOverlay::released(const Pointer&) {
  bool wasSwipe = std::exchange(_isDrag, false);
  if (wasSwipe) return;

  auto openProfile = std::exchange(_clickUpAction, nullptr);  // a second touch does nothing
  if (openProfile) openProfile();
}
