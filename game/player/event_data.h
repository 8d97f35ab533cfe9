// The event that runs now, and the calendar.
//
// The server sends most times as seconds that count from its answer. Call Init() once when the record has arrived.
// Then the getters return the seconds that are left now.
#pragma once
#include "engine/core/action.h"
#include "game/core/item_data.h"
#include "game/player/timed_data.h"

// An event is announced, runs, and then stays open for a while, so that the player can collect the rewards. The
// calendar has the same states.
ENUM(EventState, none, announce, inprogress, ending);

// The current event. It also holds the event pass, with which the player gets more out of the event.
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

  Action<> StateTimerAction;      // runs when the time of a state is over and the next one has begun
  double ExpirePassDateTime = 0;  // when the event pass ends, in seconds since 1970; not read

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  GameEventType EventType() const { return enumOf(type_, GameEventType::none); }
  int32_t GlovesId() const;  // -1 if the event awards none
  void SetGlovesId(int32_t id);
  int32_t BannerId() const;  // -1 if the event awards none
  int32_t GetExpTime() const { return SecondsLeft(exp_stamp, _initTime); }
  // Returns how many seconds a state lasts.
  int32_t GetNexTimeByState(EventState state) const;
  // Moves on to the next state.
  void SetNexState();

  // The event pass. Without a pass, or after its time, PassType() is 0.
  bool HasDataEventPass() const { return PassEntry(0) != -1; }
  bool HasEventPass() const { return GetPassExpTime() >= 1 && PassType() != 0; }
  int32_t PassType() const { return GetPassExpTime() < 1 ? 0 : PassEntry(0); }
  int32_t GetPassExpTime() const { return SecondsLeft(PassEntry(1), _eventTime); }
  // Sets both entries of `event_pass`, and the gadget.
  void InitEventPass(const List<int32_t>& pass, const Ptr<ItemData>& gadget);

 private:
  int32_t PassEntry(size_t index) const;

  double _initTime = 0;   // when `exp_stamp` was set, by gameClock.real
  double _eventTime = 0;  // when `event_pass` was set
};

// The player's part in one event.
struct MainEventData {
  RECORD(MainEventData);
  FIELD(not_joined, bool) = false;
  FIELD(free_spins, int32_t) = 0;
  FIELD(day_spins, int32_t) = 1;  // today's free spins that the player hasn't claimed yet
};

// The calendar, in which one box opens each day. The player can also open the boxes of the days before.
struct AdventEvent {
  RECORD(AdventEvent);
  FIELD(state, Text);           // the name of an EventState
  FIELD(exp, int32_t) = 0;      // seconds until the present state ends
  FIELD(collected, Text);       // the days whose boxes the player has opened: "1,2,4"
  FIELD(day, int32_t) = 0;      // today's box; the first one is 1
  FIELD(exp_day, int32_t) = 0;  // seconds until the next box

  bool IsComplete = false;  // the last box can be opened, or all have been opened

  void Init();
  EventState State() const { return enumOf(state, EventState::none); }
  // Returns whether the player has opened all boxes up to today's.
  bool IsOpened() const { return static_cast<int64_t>(_collected.size()) >= day; }
  bool IsCollected(int32_t id) const { return _collected.has(id); }
  // Marks the box of a day as opened.
  void SetFromCollect(int32_t id);
  int32_t GetExpTime() const { return SecondsLeft(exp, _initTime); }
  int32_t GetExpDayTime() const { return SecondsLeft(exp_day, _initTime); }

 private:
  List<int32_t> _collected;  // the days in `collected`
  double _initTime = 0;
};
