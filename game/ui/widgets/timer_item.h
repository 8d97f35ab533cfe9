// The countdown label of offers, events, seasons and buildings: "2d 14h", "18h 5m", "4m 10s", "9s". It counts real
// time.
//
// What happens at its end: the action that it was given, or else the player's state is asked for again, and whoever
// shows it draws what came (game/ui/loading/turnover.h).
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Label;

class TimerItem : public Component, public RunningText {
 public:
  MEMBER_ENUM(TimeFormat, None, S, HM, MS, DH);
  COMPONENT(TimerItem, Component);

  void Init(double leftTime);                              // seconds
  void Show(bool state) { object().setActive(state); }
  // Runs once, when the countdown reaches zero; also one that is set when it has.
  void SetEndTimeAction(std::function<void()> action);
  double GetOnTimer() const;                               // the seconds left now

  static Text GetExpTimeBySecond(int seconds);             // what the label shows; empty for 0
  static TimeFormat GetFormatBySpan(double seconds);
  static Text GetLocalizeByTimeFormat(TimeFormat format);  // "{0}h {1}m"
  static Text GetTime(double seconds, TimeFormat format, const Text& pattern);

  void activated() override;

 private:
  Task<> Countdown(double span);
  void ShowTime(double seconds);

  FIELD(timeText, Ref<Label>);

  std::function<void()> _endTimerAction;
  double _startTimeEngine = 0, _timeSpan = 0;
  bool _isInit = false;                                    // there is an end to come, or nobody has answered it
};
