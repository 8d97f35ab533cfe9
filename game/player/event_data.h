// Limited-time events and the calendar.
#pragma once
#include "engine/core/action.h"
#include "game/core/item_data.h"
#include "game/player/timed_data.h"

ENUM(EventState, none, announce, inprogress, ending);

// The event that runs now, with its event pass.
struct CurrentEvent {
  RECORD(CurrentEvent);
  FIELD(id, int32_t) = 0;
  FIELD(keyword, Text);
  FIELD(state, Text);                      // an EventState name
  FIELD(start_date, int64_t) = 0;
  FIELD(end_date, int64_t) = 0;
  FIELD(exp_stamp, int32_t) = 0;           // seconds until this state ends
  FIELD(ending_h, int32_t) = 0;
  FIELD(gloves_id, Text);
  FIELD(banner_id, Text);
  FIELD(artifact_id, int32_t) = -1;
  FIELD(type_, Text);                      // a GameEventType name
  FIELD(event_pass, List<int32_t>) = { -1, 0 };      // its EventPassType, and the seconds it has left
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);

  Action<> StateTimerAction;               // the state has changed by itself
  double ExpirePassDateTime = 0;           // when the event pass ends, in seconds since 1970

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  GameEventType EventType() const { return enumOf(type_, GameEventType::none); }
  int32_t GlovesId() const;
  void SetGlovesId(int32_t id);
  int32_t BannerId() const;
  int32_t GetExpTime() const { return SecondsLeft(exp_stamp, _initTime); }
  int32_t GetNexTimeByState(EventState state) const;
  void SetNexState();

  bool HasDataEventPass() const { return PassEntry(0) != -1; }
  int32_t GetPassExpTime() const { return SecondsLeft(PassEntry(1), _eventTime); }
  int32_t PassType() const { return GetPassExpTime() < 1 ? 0 : PassEntry(0); }
  bool HasEventPass() const { return GetPassExpTime() >= 1 && PassType() != 0; }
  void InitEventPass(const List<int32_t>& pass, const Ptr<ItemData>& gadget);

 private:
  int32_t PassEntry(size_t index) const;

  double _initTime = 0;
  double _eventTime = 0;
};

// What the player has done in one event.
struct MainEventData {
  RECORD(MainEventData);
  FIELD(not_joined, bool) = false;
  FIELD(free_spins, int32_t) = 0;
  FIELD(day_spins, int32_t) = 1;           // daily spins that can still be claimed
};

// The calendar.
struct AdventEvent {
  RECORD(AdventEvent);
  FIELD(state, Text);                      // an EventState name
  FIELD(exp, int32_t) = 0;
  FIELD(collected, Text);                  // days joined by ","
  FIELD(day, int32_t) = 0;
  FIELD(exp_day, int32_t) = 0;

  bool IsComplete = false;

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  bool IsOpened() const { return static_cast<int64_t>(_collected.size()) >= day; }
  int32_t GetExpTime() const { return SecondsLeft(exp, _initTime); }
  int32_t GetExpDayTime() const { return SecondsLeft(exp_day, _initTime); }
  bool IsCollected(int32_t id) const { return _collected.has(id); }
  void SetFromCollect(int32_t id);

 private:
  List<int32_t> _collected;
  double _initTime = 0;
};
