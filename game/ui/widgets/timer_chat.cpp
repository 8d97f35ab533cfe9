/*
 * Turns an age in seconds into a short text. The age is calculated anew at each refresh from the
 * values that ShowTime stored, so late frames add no error.
 */
#include "game/ui/widgets/timer_chat.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(TimerChat);

namespace {
// The text can lag behind the real age by about this long.
constexpr double refreshDelay = 30;  // seconds
}

void TimerChatExtensions::Set(const Ref<TimerChat>& timer, int64_t seconds) {
  if (timer) timer->ShowTime(seconds);
}

void TimerChat::ShowTime(int64_t seconds) {
  _initTime = seconds;
  _startEngineTime = gameClock.real;
  Render();
}

void TimerChat::fixedStep() {
  if (!_isCountdown || gameClock.real <= _timerUpdate) return;

  _timerUpdate = gameClock.real + refreshDelay;
  Render();
}

void TimerChat::Render() {
  int64_t secondsAgoAtStart = _initTime;
  auto secondsSinceStart = static_cast<int64_t>(gameClock.real - _startEngineTime);
  // Given 50 seconds, the age is 80 after 30 more, which is shown as 1 minute.
  TimeParts time(secondsAgoAtStart + secondsSinceStart);
  auto format = FormatOf(time);
  Text text = GetTime(time, format);

  bool isInThePast = format != TimeFormat::ONLINE;
  // The text for less than a minute stands alone, without the words of `_agoKey`.
  if (isInThePast && !_agoKey.empty()) text = JsonLocalization::Localize(_agoKey, {text});
  setText(_timeText, text);
}

// The largest unit above zero wins and the rest is dropped: 7199 seconds give 1 hour. A negative
// age gives ONLINE.
TimerChat::TimeFormat TimerChat::FormatOf(const TimeParts& time) {
  if (time.days > 0) return TimeFormat::D;
  if (time.hours > 0) return TimeFormat::H;
  if (time.minutes > 0) return TimeFormat::M;
  return TimeFormat::ONLINE;
}

Text TimerChat::GetTime(const TimeParts& time, TimeFormat format) const {
  switch (format) {
    case TimeFormat::D: return std::to_string(time.days) + LocalizeKey::GetTime("d");
    case TimeFormat::H: return std::to_string(time.hours) + LocalizeKey::GetTime("h");
    case TimeFormat::M: return std::to_string(time.minutes) + LocalizeKey::GetTime("m");
    default: return LocalizeKey::GetTime(_localizeMode);  // "online" or "now"
  }
}
