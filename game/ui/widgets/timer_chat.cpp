#include "game/ui/widgets/timer_chat.h"

#include "engine/ui/parts.h"
#include "game/config/text/localize_key.h"
#include "game/ui/widgets/time_parts.h"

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
  auto show = [this](int64_t count, const char* unit) { setText(_timeText, std::to_string(count) + LocalizeKey::GetTime(unit)); };
  if (time.days > 0) return show(time.days, "d");
  if (time.hours > 0) return show(time.hours, "h");
  if (time.minutes > 0) return show(time.minutes, "m");
  setText(_timeText, LocalizeKey::GetTime(_localizeMode));
}
