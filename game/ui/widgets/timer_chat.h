// How long ago something was, in chat rows and member lists: "5m", "3h", "12d". Below a minute: "online" or "now".
#pragma once
#include "engine/scene/component.h"
#include "game/ui/widgets/time_parts.h"

class Label;

class TimerChat : public Component {
 public:
  MEMBER_ENUM(TimeFormat, ONLINE, M, H, D, D_PLUS);
  MEMBER_ENUM(LocalizeMode, online, now);
  COMPONENT(TimerChat, Component);

  void ShowTime(int64_t seconds);                          // that have passed already
  void SetLocalizeMode(LocalizeMode mode) { _localizeMode = nameOf(mode); }
  void SetTimerActive(bool state) { _isCountdown = state; }

  void fixedStep() override;

 private:
  void Render();
  Text GetTime(const TimeParts& time, TimeFormat format) const;

  FIELD(_timeText, Ref<Label>);
  FIELD(_isCountdown, bool) = true;
  FIELD(_localizeMode, Text) = "online";                   // the text below a minute

  double _timerUpdate = 0;                                 // real time of the next refresh
  double _startEngineTime = 0;
  int64_t _initTime = 0;
};

namespace TimerChatExtensions {
void Set(const Ref<TimerChat>& timer, int64_t seconds);
}
