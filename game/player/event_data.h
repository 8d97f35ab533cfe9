// The current event, and the advent calendar.
//
// The server sends most times relative to its answer: `exp_stamp` = 60 means that the event's present state ends
// one minute later. Call Init() once when a record has arrived. After that, the getters count from now: ten
// seconds later, GetExpTime() returns 50.
//
//   bool isRunning = main.current_event->State() == EventState::inprogress;
#pragma once
#include "engine/core/action.h"
#include "game/core/item_data.h"
#include "game/player/timed_data.h"

// The states of an event, in their order. In the state `ending`, the event is over, but the player can still
// collect rewards. The advent calendar has the same states.
ENUM(EventState, none, announce, inprogress, ending);

// The current event, and the player's event pass. A player with an event pass gets more rewards from the event.
struct CurrentEvent {
  RECORD(CurrentEvent);
  FIELD(id, int32_t) = 0;                        // counts up with each event
  FIELD(keyword, Text);                          // the kind of event: "hunt_2", "spin_moon"
  FIELD(state, Text);                            // the name of an EventState
  FIELD(start_date, int64_t) = 0;                // when `inprogress` begins and ends, in seconds since 1970
  FIELD(end_date, int64_t) = 0;
  FIELD(exp_stamp, int32_t) = 0;                 // seconds until the present state ends
  FIELD(ending_h, int32_t) = 0;                  // how many hours the state `ending` lasts
  FIELD(gloves_id, Text);                        // what the event awards: gloves, a banner, an artifact
  FIELD(banner_id, Text);
  FIELD(artifact_id, int32_t) = -1;
  FIELD(type_, Text);                            // the name of a GameEventType
  FIELD(event_pass, List<int32_t>) = { -1, 0 };  // an EventPassType, and the seconds that are left of the pass
  FIELD(event_pass_prem_gadget, Ptr<ItemData>);  // the gadget that comes with the premium pass

  Action<> StateTimerAction;      // runs when the next state has begun
  double ExpirePassDateTime = 0;  // when the event pass ends, in seconds since 1970; not read

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  GameEventType EventType() const { return enumOf(type_, GameEventType::none); }
  int32_t GlovesId() const;  // -1 if the event awards none
  void SetGlovesId(int32_t id);
  int32_t BannerId() const;  // -1 if the event awards none
  int32_t GetExpTime() const { return SecondsLeft(exp_stamp, _initTime); }
  // Switches the event to its next state, for example from `announce` to `inprogress`. The record doesn't do this
  // by itself: HuntStateUpdate calls this function when the time of a state is over, and then StateTimerAction.
  void SetNexState();

  // Returns the EventPassType of the player's event pass. Returns 0 if the player has no pass, or if it has
  // expired.
  int32_t PassType() const { return GetPassExpTime() < 1 ? 0 : SentPassType(); }
  bool HasEventPass() const { return PassType() != 0; }
  int32_t GetPassExpTime() const { return SecondsLeft(SentPassSeconds(), _eventTime); }
  // Returns false if the server hasn't said whether the player has an event pass.
  bool HasDataEventPass() const { return SentPassType() != -1; }
  // Sets the event pass: its type and remaining seconds in `pass`, and the gadget that belongs to it.
  void InitEventPass(const List<int32_t>& pass, const Ptr<ItemData>& gadget);

 private:
  int32_t GetNexTimeByState(EventState state) const;
  bool HasSentPass() const { return event_pass.size() >= 2; }  // a type and a time
  int32_t SentPassType() const;
  int32_t SentPassSeconds() const;

  double _initTime = 0;   // when `exp_stamp` was set, by gameClock.real
  double _eventTime = 0;  // when `event_pass` was set
};

// The player's data for one event.
struct MainEventData {
  RECORD(MainEventData);
  FIELD(not_joined, bool) = false;
  FIELD(free_spins, int32_t) = 0;  // free spins that the player can use now
  FIELD(day_spins, int32_t) = 1;   // 1 if he can still claim the free spins of the day, otherwise 0
};

// The advent calendar. Each day, one more box can be opened. The player can also open the boxes of earlier days.
struct AdventEvent {
  RECORD(AdventEvent);
  FIELD(state, Text);           // the name of an EventState
  FIELD(exp, int32_t) = 0;      // seconds until the present state ends
  FIELD(collected, Text);       // the days whose boxes the player has opened: "1,2,4"
  FIELD(day, int32_t) = 0;      // today's box; the first one is 1
  FIELD(exp_day, int32_t) = 0;  // seconds until the next box

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  // Returns whether today's box is the last one of the calendar.
  bool IsComplete() const { return _isComplete; }
  // Returns whether the player has opened all boxes up to today's.
  bool IsOpened() const { return static_cast<int64_t>(_collected.size()) >= day; }
  bool IsCollected(int32_t id) const { return _collected.has(id); }
  // Marks a box of the calendar as opened. `id` is its day.
  void SetFromCollect(int32_t id);
  int32_t GetExpTime() const { return SecondsLeft(exp, _initTime); }
  int32_t GetExpDayTime() const { return SecondsLeft(exp_day, _initTime); }

 private:
  List<int32_t> _collected;  // the days in `collected`
  bool _isComplete = false;
  double _initTime = 0;
};
