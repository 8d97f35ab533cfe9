#include "game/events/calendar/advent_calendar_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/events/list_glide.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/timer_item.h"

DESCRIBE_COMPONENT(AdventBoxItem);
DESCRIBE_COMPONENT(AdventCalendarPopup);

using BoxState = AdventBoxItem::AdventBoxState;

void AdventBoxItem::Init(AdventBoxState state) {
  _state = state;
  _numberText->setText(std::to_string(_number));
  show(_switchActive, state == BoxState::Active);
  show(_switchClose, state == BoxState::Close);
  show(_switchComplete, state == BoxState::Complete);
  show(_button, state == BoxState::Active);
  setClick(_button, this, [this] {
    _buttonAction(_number, [box = Ref(this)] {
      if (box) box->Init(BoxState::Complete);
    });
  });
}

void AdventCalendarPopup::Init(const Ptr<MainPack>& main, const AdventBoxAction& clickBoxAction) {
  _main = main;
  const auto& advent = *main->advent;
  _boxItems = object().all<AdventBoxItem>(true);
  std::ranges::sort(_boxItems, {}, [](const auto& box) { return box->Id(); });
  _timer->Init(advent.GetExpDayTime());
  for (const auto& box : _boxItems) {
    box->Init(box->Id() > advent.day          ? BoxState::Close
              : advent.IsCollected(box->Id()) ? BoxState::Complete
                                              : BoxState::Active);
    box->SetClick([window = Ref(this), clickBoxAction](int day, std::function<void()> opened) {
      clickBoxAction(day, [window, opened] {
        opened();
        if (!window) return;
        window->_timer->Show(!window->_main->advent->IsComplete);
        window->ScrollToCurrent();
      });
    });
  }
  _timer->Show(!advent.IsComplete);
}

void AdventCalendarPopup::ScrollToCurrent() {
  auto box = GetNextBlock();
  if (!box) return;
  float way = _scrollRect->WayToMiddleOf(box->object());
  if (way < 0) _scrollRect->Jump(0);
  else _scrollRect->Glide(way);
}

Ref<AdventBoxItem> AdventCalendarPopup::GetNextBlock() const {
  auto found = std::ranges::find(_boxItems, BoxState::Active, [](const auto& box) { return box->State(); });
  return found == _boxItems.end() ? nullptr : *found;
}
