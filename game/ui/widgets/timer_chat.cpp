#include "game/ui/widgets/timer_chat.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(TimerChat);

namespace {
constexpr double refreshDelay = 30;              // seconds between refreshes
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
  TimeParts time(_initTime + static_cast<int64_t>(gameClock.real - _startEngineTime));
  using enum TimeFormat;
  setText(_timeText, GetTime(time, time.days > 0 ? D : time.hours > 0 ? H : time.minutes > 0 ? M : ONLINE));
}

Text TimerChat::GetTime(const TimeParts& time, TimeFormat format) const {
  switch (format) {
    case TimeFormat::D: return std::to_string(time.days) + LocalizeKey::GetTime("d");
    case TimeFormat::H: return std::to_string(time.hours) + LocalizeKey::GetTime("h");
    case TimeFormat::M: return std::to_string(time.minutes) + LocalizeKey::GetTime("m");
    default: return LocalizeKey::GetTime(_localizeMode);
  }
}
