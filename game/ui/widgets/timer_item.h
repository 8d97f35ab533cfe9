// A label that counts down: "2d 14h", "18h 5m", "4m 10s", "9s". It also counts while the game is paused.
//
//   _timer->Init(event.GetExpTime());
//   _timer->SetEndTimeAction([this] { Close(); });      // optional
//
// If no action is set, the end of the countdown makes the game request the player's state from the server,
// because something has probably expired. See game/ui/loading/turnover.h.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

class Label;

class TimerItem : public Component, public RunningText {
 public:
  MEMBER_ENUM(TimeFormat, None, S, HM, MS, DH);
  COMPONENT(TimerItem, Component);

  // Starts the countdown with `leftTime` seconds.
  void Init(double leftTime);
  void Show(bool state) { object().setActive(state); }
  // Sets an action that runs once, at the end of the countdown. If the countdown has ended already, the action
  // runs shortly after this call.
  void SetEndTimeAction(std::function<void()> action);
  // Returns the seconds that are left.
  double GetOnTimer() const;

  // Returns a duration as the label shows it: "4m 10s" for 250 seconds. Returns an empty text for 0 seconds.
  static Text GetExpTimeBySecond(int seconds);

  void activated() override { Continue(); }

 private:
  void Continue();
  Task<> Countdown(double span);
  void ShowTime(double seconds);
  void Finish();

  // These functions turn a duration into a text. Call them in this order: choose the format, get its pattern, such
  // as "{0}h {1}m", and fill in the numbers.
  static TimeFormat GetFormatBySpan(double seconds);
  static Text GetLocalizeByTimeFormat(TimeFormat format);
  static Text GetTime(double seconds, TimeFormat format, const Text& pattern);

  FIELD(timeText, Ref<Label>);

  std::function<void()> _endTimerAction;
  double _startTimeEngine = 0;  // when Init was called, by gameClock.real
  double _timeSpan = 0;         // the seconds that Init was given
  bool _isRunning = false;      // Init was called, and the end action hasn't run yet
};
