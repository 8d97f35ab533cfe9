#include "game/services/notifications/announce.h"

#include "engine/draw/label.h"
#include "engine/draw/screen.h"
#include "engine/draw/view.h"
#include "engine/motion/changes.h"
#include "engine/motion/sequence.h"
#include "engine/ui/button.h"
#include "engine/ui/layout.h"
#include "game/config/files/global_setting_data.h"
#include "game/shell/main_controller.h"
#include "game/ui/popups/popup_manager.h"

DESCRIBE_COMPONENT(NotificationOverlay);
DESCRIBE_COMPONENT(Announce);

namespace {
using DragType = NotificationOverlay::DragType;

constexpr double slideSeconds = 0.5;
constexpr double settleSeconds = 0.45;         // until the parts of a page that has just opened lie where they stay
constexpr double minuteSeconds = 60;

DragType SwipeOf(Vec2 way, float least) {
  if (std::abs(way.y) > least) return way.y > 0 ? DragType::up : DragType::down;
  if (std::abs(way.x) > least) return way.x > 0 ? DragType::right : DragType::left;
  return DragType::none;
}

Ref<Component> Front() {
  auto top = PopupManager::GetLastPopup();
  return top ? top->Shown() : nullptr;
}

float AreaOf(const Box& box) { return std::max(box.size().x, 0.f) * std::max(box.size().y, 0.f); }

float Covered(const List<Box>& boxes, const Box& by) {
  float area = 0;
  for (const auto& box : boxes) area += AreaOf(box.shared(by));
  return area;
}

// All words and buttons below a part that can be seen in this window. What is as large as a page is no button.
void AddWordsAndButtons(const SceneObject& part, const Matrix& toView, Box window, List<Box>& found) {
  if (!part.isActive()) return;
  auto seen = (toView * part.toWorld()).around(part.box()).shared(window);
  if (part.get<Clip>()) window = seen;
  auto label = part.get<Label>();
  bool isButton = part.get<Button>() && AreaOf(seen) < AreaOf(window) / 8;
  if (AreaOf(seen) > 0 && (isButton || (label && !label->text().empty()))) found.push_back(seen);
  for (const auto& child : part.children()) AddWordsAndButtons(*child, toView, window, found);
}
}  // namespace

void Announce::Show(const Ptr<NotificationData>& data, bool isMy) {
  if (!data || !Instance) return;
  if (!isMy && gameClock.game < Instance->_showTime) return;
  Instance->_showTime = gameClock.game + GlobalSettingData::Instance()->server_announces_interval * minuteSeconds;
  Instance->_notification->Set(data);
}

void NotificationOverlay::Set(const Ptr<NotificationData>& data) {
  _body->setActive(true);
  _block->Set(data);
  _front = Front();
  _clickUpAction = [this, id = data->ProfileId] {
    _body->setActive(false);
    MainController::OpenProfile(id);
  };
  AnimationInit();
}

void NotificationOverlay::update() {
  if (_clickUpAction && _front != Front()) AnimationEnd();
}

Vec2 NotificationOverlay::FreePlace() const {
  layoutNow();
  const Vec2 size = _block->object().size();
  const auto toView = object().toWorld().inverse();
  const Box view = (toView * Screen::current().canvas().toWorld()).around(Screen::current().canvas().box());
  List<Box> counters, others;
  if (_counters) AddWordsAndButtons(*_counters, toView, view, counters);
  if (auto top = PopupManager::GetLastPopup()) AddWordsAndButtons(top->object(), toView, view, others);

  // Every step costs as much as a little that is covered, and counters far more than anything else.
  constexpr float step = 10, costOfStep = 400, weightOfCounters = 100;
  Vec2 place;
  float least = std::numeric_limits<float>::max();
  for (float down = step; down < view.size().y / 2; down += step)
    for (float aside : {0.f, step, -step, 2 * step, -2 * step, 3 * step, -3 * step, 4 * step, -4 * step, 5 * step, -5 * step}) {
      const Box strip{{aside - size.x / 2, -down - size.y}, {aside + size.x / 2, -down}};
      float cost = costOfStep * (down + std::abs(aside)) / step + Covered(others, strip) + weightOfCounters * Covered(counters, strip);
      if (cost < least) least = cost, place = {aside, -down};
    }
  return place;
}

void NotificationOverlay::TakePlace() {
  _block->object().setPosition(FreePlace());
  _body->setPosition({_body->position().x, HiddenY()});
}

void NotificationOverlay::AnimationInit() {
  _sequence.kill();
  _body->setPosition({_body->position().x, HiddenY()});
  _sequence = Sequence(this)
                  .interval(settleSeconds)
                  .call([this] { TakePlace(); })
                  .append(moveYTo(_body, 0, slideSeconds).ease(Ease::linear))
                  .interval(GlobalSettingData::Instance()->server_announce_show_speed)
                  .then([this] { AnimationEnd(); });
}

void NotificationOverlay::AnimationEnd() {
  _clickUpAction = nullptr;
  _sequence.kill();
  _sequence = moveYTo(_body, HiddenY(), slideSeconds).ease(Ease::expo_out).then([this] { _body->setActive(false); });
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
