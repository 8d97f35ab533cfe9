#include "game/services/notifications/announce.h"

#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "game/config/files/global_setting_data.h"
#include "game/shell/main_controller.h"

DESCRIBE_COMPONENT(NotificationOverlay);
DESCRIBE_COMPONENT(Announce);

namespace {
using DragType = NotificationOverlay::DragType;

constexpr float hiddenY = 300;                 // above its place
constexpr double slideSeconds = 0.5;
constexpr double minuteSeconds = 60;

DragType SwipeOf(Vec2 way, float least) {
  if (std::abs(way.y) > least) return way.y > 0 ? DragType::up : DragType::down;
  if (std::abs(way.x) > least) return way.x > 0 ? DragType::right : DragType::left;
  return DragType::none;
}
}  // namespace

void Announce::Show(const Ptr<NotificationData>& data, bool isMy) {
  if (!data || !Instance) return;
  if (!isMy && gameClock.game < _showTime) return;
  _showTime = gameClock.game + GlobalSettingData::Instance()->server_announces_interval * minuteSeconds;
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

Box NotificationOverlay::reach(const SceneObject& object) const {
  const auto& row = _block->object();
  return row.isActive() ? (object.toWorld().inverse() * row.toWorld()).around(row.box()) : nowhere;
}

void NotificationOverlay::pressed(const Pointer& pointer) {
  _startDrag = pointer.travelled;
  _isDrag = false;
}

void NotificationOverlay::dragged(const Pointer& pointer) {
  auto type = SwipeOf(pointer.travelled - _startDrag, _dragMin);
  if (type == DragType::none) return;
  _startDrag = pointer.travelled;
  _isDrag = true;
  OnDrag(type);
}

void NotificationOverlay::OnDrag(DragType type) {
  if (type == DragType::up && _clickUpAction) AnimationEnd();
}

void NotificationOverlay::released(const Pointer&) {
  if (std::exchange(_isDrag, false)) return;
  if (auto action = std::exchange(_clickUpAction, nullptr)) action();
}
