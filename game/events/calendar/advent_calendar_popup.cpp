#include "game/events/calendar/advent_calendar_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localized_text.h"
#include "game/events/list_scroller.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/timer_item.h"

// The box of one day in the calendar. The template of the popup sets the day, which is `_number`.
class AdventBoxItem : public Component {
 public:
  // `Close`: the day hasn't come yet. `Active`: the player can open the box. `Complete`: he has opened it.
  MEMBER_ENUM(AdventBoxState, Close, Active, Complete);
  COMPONENT(AdventBoxItem, Component);

  void Init(AdventBoxState state);
  void ShowNext(bool isNext);         // marks the box of tomorrow
  void ShowFirst(bool isFirst);       // points at the first box that the player can open
  void SetClick(std::function<void()> action) { _buttonAction = std::move(action); }
  int Id() const { return _number; }  // the day
  AdventBoxState State() const { return _state; }

 private:
  FIELD(_number, int) = 0;
  REQUIRED_FIELD(_numberText, Ref<Label>);
  REQUIRED_FIELD(_switchActive, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchClose, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_switchComplete, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_nextSwitch, List<Ref<SceneObject>>);
  REQUIRED_FIELD(_firstSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_button, Ref<Button>);

  std::function<void()> _buttonAction;
  AdventBoxState _state = AdventBoxState::Close;
};

DESCRIBE_COMPONENT(AdventBoxItem);
DESCRIBE_COMPONENT(AdventCalendarPopup);

using BoxState = AdventBoxItem::AdventBoxState;

namespace {
BoxState StateOf(int day, const AdventEvent& advent) {
  if (day > advent.day) return BoxState::Close;
  return advent.IsCollected(day) ? BoxState::Complete : BoxState::Active;
}
}  // namespace

void AdventBoxItem::Init(AdventBoxState state) {
  _state = state;
  _numberText->setText(std::to_string(_number));
  show(_switchActive, state == BoxState::Active);
  show(_switchClose, state == BoxState::Close);
  show(_switchComplete, state == BoxState::Complete);
  show(_button, state == BoxState::Active);

  setClick(_button, this, [this] { _buttonAction(); });
}

void AdventBoxItem::ShowNext(bool isNext) { show(_nextSwitch, isNext); }
void AdventBoxItem::ShowFirst(bool isFirst) { show(_firstSwitch, isFirst); }

void AdventCalendarPopup::Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction) {
  _main = main;
  _clickBoxAction = clickBoxAction;
  const auto& advent = *main->advent;
  _timer->Init(advent.GetExpDayTime());
  _timer->Show(!advent.IsComplete());
  int nextDay = advent.day + 1;  // `advent.day` is today
  _nextText->SetValue(nextDay);

  _boxItems = object().all<AdventBoxItem>(/*alsoHidden=*/true);
  std::ranges::sort(_boxItems, {}, [](const auto& box) { return box->Id(); });

  for (const auto& box : _boxItems) {
    box->Init(StateOf(box->Id(), advent));
    box->ShowNext(box->Id() == nextDay);
    box->SetClick([this, box] { OpenBox(box); });
  }
  PointAtFirstBox();
}

// Points at the first box that the player can open, if there is one.
void AdventCalendarPopup::PointAtFirstBox() {
  auto firstBox = FirstBoxToOpen();
  for (const auto& box : _boxItems) box->ShowFirst(box == firstBox);
}

// Opens a box that the player has tapped. The box looks open only after the player has seen the awards from it.
void AdventCalendarPopup::OpenBox(const Ref<AdventBoxItem>& box) {
  _clickBoxAction(box->Id(), [popup = Ref(this), box] {
    if (box) box->Init(BoxState::Complete);
    if (popup) popup->OnBoxOpened();
  });
}

void AdventCalendarPopup::OnBoxOpened() {
  _timer->Show(!_main->advent->IsComplete());
  PointAtFirstBox();
  ScrollToCurrent();
}

void AdventCalendarPopup::ScrollToCurrent() {
  auto box = FirstBoxToOpen();
  if (!box) return;

  float position = _scrollRect->PositionOfMiddle(box->object());
  bool isNearTop = position < 0;  // so near that it can't come to the middle of the view
  if (isNearTop) _scrollRect->JumpTo(0);
  else _scrollRect->ScrollTo(position);
}

Ref<AdventBoxItem> AdventCalendarPopup::GetNextBlock() const {
  auto found = std::ranges::find(_boxItems, BoxState::Active, [](const auto& box) { return box->State(); });
  return found == _boxItems.end() ? nullptr : *found;
}
