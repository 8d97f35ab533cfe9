// A label that counts down: "2d 14h", "18h 5m", "4m 10s", "9s". It follows real time, also while the game is paused.
//
//   _timer->Init(event.GetExpTime());
//   _timer->SetEndTimeAction([this] { Close(); });      // optional
//
// If there is no action, the end of the time makes the game fetch the player's state again. Then the popups show what
// comes next. See game/ui/loading/turnover.h.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Label;

class TimerItem : public Component, public RunningText {
 public:
  MEMBER_ENUM(TimeFormat, None, S, HM, MS, DH);
  COMPONENT(TimerItem, Component);

  // Starts the countdown. The time is in seconds.
  void Init(double leftTime);
  void Show(bool state) { object().setActive(state); }
  // The action runs once, when the time is over. If it is over already, the action runs soon after this call.
  void SetEndTimeAction(std::function<void()> action);
  // Returns the seconds that are left.
  double GetOnTimer() const;

  // Returns what the label would show. For 0 seconds, returns an empty text.
  static Text GetExpTimeBySecond(int seconds);
  // The steps of that function: find the format, get its pattern, such as "{0}h {1}m", and fill in the numbers.
  static TimeFormat GetFormatBySpan(double seconds);
  static Text GetLocalizeByTimeFormat(TimeFormat format);
  static Text GetTime(double seconds, TimeFormat format, const Text& pattern);

  void activated() override;

 private:
  Task<> Countdown(double span);
  void ShowTime(double seconds);

  FIELD(timeText, Ref<Label>);

  std::function<void()> _endTimerAction;
  double _startTimeEngine = 0;  // when Init was called, by gameClock.real
  double _timeSpan = 0;         // the seconds that Init was given
  bool _isInit = false;         // there is a countdown whose action hasn't run yet
};
