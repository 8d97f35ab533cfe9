#include "game/events/calendar/advent_calendar_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/events/list_scroller.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/timer_item.h"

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

  setClick(_button, this, [this] {
    auto showAsOpened = [box = Ref(this)] {
      if (box) box->Init(BoxState::Complete);
    };
    _buttonAction(_number, showAsOpened);
  });
}

void AdventCalendarPopup::Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction) {
  _main = main;
  const auto& advent = *main->advent;
  _timer->Init(advent.GetExpDayTime());
  _timer->Show(!advent.IsComplete);

  _boxItems = object().all<AdventBoxItem>(/*alsoHidden=*/true);
  std::ranges::sort(_boxItems, {}, [](const auto& box) { return box->Id(); });

  // A box calls `openBox` when the player taps it. The box and the popup change when he has received the prizes.
  auto openBox = [popup = Ref(this), clickBoxAction](int day, std::function<void()> showAsOpened) {
    clickBoxAction(day, [popup, showAsOpened] {
      showAsOpened();
      if (popup) popup->OnBoxOpened();
    });
  };
  for (const auto& box : _boxItems) {
    box->Init(StateOf(box->Id(), advent));
    box->SetClick(openBox);
  }
}

void AdventCalendarPopup::OnBoxOpened() {
  _timer->Show(!_main->advent->IsComplete);
  ScrollToCurrent();
}

void AdventCalendarPopup::ScrollToCurrent() {
  auto box = GetNextBlock();
  if (!box) return;

  // The position is negative for a box near the top, which can't be scrolled to the middle of the view.
  float position = _scrollRect->PositionOfMiddle(box->object());
  if (position < 0) _scrollRect->JumpTo(0);
  else _scrollRect->ScrollTo(position);
}

Ref<AdventBoxItem> AdventCalendarPopup::GetNextBlock() const {
  auto found = std::ranges::find(_boxItems, BoxState::Active, [](const auto& box) { return box->State(); });
  return found == _boxItems.end() ? nullptr : *found;
}
