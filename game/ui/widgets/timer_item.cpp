#include "game/ui/widgets/timer_item.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/call.h"
#include "game/ui/loading/turnover.h"
#include "game/ui/widgets/time_parts.h"

DESCRIBE_COMPONENT(TimerItem);

namespace {
// Waits until a whole number of seconds has passed since the start. If the countdown simply waited for one second
// each time, late frames would add up and it would be too slow.
Task<> NextSecondSince(double start) {
  double nextSecond = start + std::floor(gameClock.real - start) + 1;
  co_await realSeconds(nextSecond - gameClock.now());  // now() is the exact time, and not that of the frame
}
}  // namespace

void TimerItem::Init(double leftTime) {
  _isRunning = true;
  _timeSpan = leftTime;
  _startTimeEngine = gameClock.real;
  Continue();
}

void TimerItem::SetEndTimeAction(std::function<void()> action) {
  _endTimerAction = std::move(action);

  // If the countdown has already ended without an action, let it end once more, so that the new action runs.
  bool hasEnded = GetOnTimer() <= 0;
  if (_endTimerAction && hasEnded) Continue();
}

double TimerItem::GetOnTimer() const { return _timeSpan - (gameClock.real - _startTimeEngine); }

// Continues the countdown with the time that is left. A hidden label doesn't count. When it is shown again,
// activated() calls this function.
void TimerItem::Continue() {
  if (!_isRunning || !isActive()) return;

  stopRoutines();
  start(Countdown(GetOnTimer()));
}

// Updates the label every second, and finishes the countdown at the end.
Task<> TimerItem::Countdown(double span) {
  const double start = gameClock.real;
  double secondsLeft = span;
  while (secondsLeft > 0) {
    ShowTime(secondsLeft);

    co_await NextSecondSince(start);
    secondsLeft = span - std::floor(gameClock.real - start);
  }
  setText(timeText, GetLocalizeByTimeFormat(TimeFormat::None));  // "0s"

  // If Init was called with 0 seconds, the countdown ends before the caller has called SetEndTimeAction. So wait
  // for one frame before running the action.
  co_await nextFrame();
  Finish();
}

// Runs the action for the end of the countdown.
void TimerItem::Finish() {
  // Without an action, only loads the player's state again, because something in it has expired. The request can
  // fail. So `_isRunning` stays true, and the label repeats the request when it is shown again.
  if (!_endTimerAction) return Turnover::Instance().RequestState();

  _isRunning = false;
  auto action = std::exchange(_endTimerAction, {});
  action();
}

void TimerItem::ShowTime(double seconds) {
  auto format = GetFormatBySpan(seconds);
  setText(timeText, GetTime(seconds, format, GetLocalizeByTimeFormat(format)));
}

TimerItem::TimeFormat TimerItem::GetFormatBySpan(double seconds) {
  TimeParts time(seconds);
  if (time.days > 0) return TimeFormat::DH;
  if (time.hours > 0) return TimeFormat::HM;
  if (time.minutes > 0) return TimeFormat::MS;
  return time.seconds > 0 ? TimeFormat::S : TimeFormat::None;
}

// Returns the pattern of a duration, such as "{0}h {1}m".
Text TimerItem::GetLocalizeByTimeFormat(TimeFormat format) {
  auto unit = [](const char* name) { return LocalizeKey::GetTime(name); };
  switch (format) {
    case TimeFormat::S: return "{0}" + unit("s");
    case TimeFormat::MS: return "{0}" + unit("m") + " {1}" + unit("s");
    case TimeFormat::DH: return "{0}" + unit("d") + " {1}" + unit("h");
    case TimeFormat::HM: return "{0}" + unit("h") + " {1}" + unit("m");
    default: return "0" + unit("s");
  }
}

// Fills the numbers of a duration into its pattern.
Text TimerItem::GetTime(double seconds, TimeFormat format, const Text& pattern) {
  TimeParts time(seconds);
  switch (format) {
    case TimeFormat::S: return JsonLocalization::Fill(pattern, {time.seconds});
    case TimeFormat::MS: return JsonLocalization::Fill(pattern, {time.minutes, time.seconds});
    case TimeFormat::DH: return JsonLocalization::Fill(pattern, {time.days, time.hours});
    case TimeFormat::HM: return JsonLocalization::Fill(pattern, {time.hours, time.minutes});
    default: return "";
  }
}

Text TimerItem::GetExpTimeBySecond(int seconds) {
  auto format = GetFormatBySpan(seconds);
  return GetTime(seconds, format, GetLocalizeByTimeFormat(format));
}
