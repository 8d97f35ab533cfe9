#include "game/player/event_data.h"

#include "engine/core/clock.h"
#include "game/core/enum_extensions.h"
#include "game/core/string_extensions.h"
#include "game/core/time_units.h"

DESCRIBE(CurrentEvent);
DESCRIBE(MainEventData);
DESCRIBE(AdventEvent);

using StringExtensions::ToInt;

namespace {
constexpr int32_t lastCalendarDay = 21;
}  // namespace

void CurrentEvent::Init() { _initTime = gameClock.real; }

int32_t CurrentEvent::GlovesId() const { return ToInt(gloves_id, -1); }
void CurrentEvent::SetGlovesId(int32_t id) { gloves_id = std::to_string(id); }
int32_t CurrentEvent::BannerId() const { return ToInt(banner_id, -1); }

// Returns how many seconds the event stays in this state, which begins now.
int32_t CurrentEvent::GetNexTimeByState(EventState state) const {
  switch (state) {
    case EventState::announce: return GetExpTime();  // the countdown of the previous state goes on
    case EventState::inprogress: return WholeSeconds(static_cast<double>(end_date) - static_cast<double>(start_date));
    case EventState::ending: return WholeSeconds(static_cast<double>(ending_h) * secondsOfHour);
    default: return 0;
  }
}

// Switches to the next state and starts its countdown. The server's record only contains the remaining seconds of
// the old state. So the new countdown is computed from the dates of the event.
void CurrentEvent::SetNexState() {
  auto next = EnumExtensions::Next(State());
  state = nameOf(next);
  exp_stamp = GetNexTimeByState(next);
  _initTime = gameClock.real;
}

// Returns the type of the event pass as the server has sent it, even if the pass has expired since then.
int32_t CurrentEvent::SentPassType() const {
  return HasSentPass() ? event_pass[0] : static_cast<int32_t>(EventPassType::no_data);
}

// Returns the seconds that were left of the event pass when the server sent it.
int32_t CurrentEvent::SentPassSeconds() const { return HasSentPass() ? event_pass[1] : 0; }

void CurrentEvent::InitEventPass(const List<int32_t>& pass, const Ptr<ItemData>& gadget) {
  _eventTime = gameClock.real;  // GetPassExpTime() counts down from this time
  event_pass = pass;
  event_pass_prem_gadget = gadget;
  if (gadget) gadget->InitGadget();

  // The game shows the seconds in `event_pass`, and nothing reads ExpirePassDateTime. This date is later: the end
  // of the state `ending`, in which the player can still collect rewards.
  int32_t secondsUntilEnding = GetExpTime();
  double secondsOfEnding = static_cast<double>(ending_h) * secondsOfHour;
  ExpirePassDateTime = gameClock.wall() + secondsUntilEnding + secondsOfEnding;
}

void AdventEvent::Init() {
  _isComplete = day >= lastCalendarDay;
  _collected = StringExtensions::ToInts(collected, ',');
  _initTime = gameClock.real;
}

void AdventEvent::SetFromCollect(int32_t id) {
  _collected.push_back(id);
  if (_collected.size() >= lastCalendarDay) _isComplete = true;
}
