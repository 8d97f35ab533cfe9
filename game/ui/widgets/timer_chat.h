// A label that tells how long ago something happened: "5m", "3h", "12d". For less than a minute, it says "online"
// or "now". It is used for chat messages and for lists of clan members.
#pragma once
#include "engine/scene/component.h"
#include "game/ui/widgets/time_parts.h"

class Label;

class TimerChat : public Component {
 public:
  MEMBER_ENUM(TimeFormat, ONLINE, M, H, D, D_PLUS);
  MEMBER_ENUM(LocalizeMode, online, now);
  COMPONENT(TimerChat, Component);

  // Shows that something happened `seconds` ago. The label then keeps its text up to date.
  void ShowTime(int64_t seconds);
  // Sets which text stands for a time of less than a minute: "online" or "now".
  void SetLocalizeMode(LocalizeMode mode) { _localizeMode = nameOf(mode); }
  // Call it with `false` to stop the label from updating its text.
  void SetTimerActive(bool state) { _isCountdown = state; }

  void fixedStep() override;

 private:
  void Render();
  static TimeFormat FormatOf(const TimeParts& time);
  Text GetTime(const TimeParts& time, TimeFormat format) const;

  FIELD(_timeText, Ref<Label>);
  FIELD(_isCountdown, bool) = true;       // the label updates its text; it counts up, in spite of the name
  FIELD(_localizeMode, Text) = "online";  // the text below a minute
  FIELD(_agoKey, Text);                   // the key of a text around longer times, such as "{0} ago"

  double _timerUpdate = 0;      // when the text will be refreshed next, by gameClock.real
  double _startEngineTime = 0;  // when ShowTime was called, by gameClock.real
  int64_t _initTime = 0;        // the seconds that ShowTime was given
};

namespace TimerChatExtensions {
// Calls timer->ShowTime(seconds). Does nothing if `timer` is null.
void Set(const Ref<TimerChat>& timer, int64_t seconds);
}  // namespace TimerChatExtensions
