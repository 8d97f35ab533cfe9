// The rules that several events share. The player joins a hunt or an event with a map, and then has some days for
// it. This time is his "run". It ends early if the event ends. He can pay to begin the run again:
//
//   needRun(server, GameEventType::hunt);           throws a Refusal unless the player is on a run of the hunt
//   payReset(server, price, freeADay, answer);
//   answer.exp_time = beginRun(server);
//
// The spin event has no runs. It uses only needEvent, needEventOrEnding and tellPrizes.
#pragma once
#include "game/events/event_run.h"
#include "server/common.h"

// The player's run through the present event: when it ends, and his free boxes.
struct EventRun {
  RECORD(EventRun);
  FIELD(ends, int64_t) = 0;      // 0: the player hasn't joined
  FIELD(boxes_won, int) = 0;     // free boxes
  FIELD(boxes_opened, int) = 0;  // free boxes that the player has opened
};

// --- Conditions of a request. Each of these throws a Refusal if the condition doesn't hold. ---

void needEvent(GameServer& server, GameEventType kind);          // an event of this kind is in progress
void needEventOrEnding(GameServer& server, GameEventType kind);  // the same, or it is over, but still gives prizes
void needRun(GameServer& server, GameEventType kind);            // the player has joined and has time left

// --- The run ---

// Returns whether the player has joined the present event and still has time for it.
bool hasTimeInEvent(GameServer& server);
// Begins the player's run through the present event. Returns how many seconds he has for it.
int32_t beginRun(GameServer& server);
void tellRun(GameServer& server, EventRunPack& answer);    // writes the time that is left, and the free boxes

// --- The event pass ---

bool hasEventPass(const Player& player);
// Returns the player's EventPassType and the seconds that the pass still lasts. Without a pass, both are 0.
List<int32_t> eventPass(const Player& player);
int freeResetsUsed(const Player& player);  // today
// Takes the price for a reset, after which the player begins the event again. With an event pass, the first
// `freeADay` resets of a day are free. Returns whether this one was free.
bool payReset(GameServer& server, int price, int freeADay, PaidPack& answer);

// --- Battles ---

// Returns the level of the opponents in a battle. If the player has level 25, the opponents are `offset` levels
// above him. This distance grows with his level: at level 50, it is twice as large.
int fightLevel(const Player& player, int offset);
// Makes the awards for a won battle from a prize text (prizes.h). Leaves out those that the player can't win in an
// event.
Awards fightPrizes(GameServer& server, const Text& prizes);

// --- Boxes and other prizes ---

// What a box of an event contains and costs.
struct EventBoxes {
  List<Text> prizes;                       // each box contains one of them
  int price = 0;                           // rubies
  int videosADay = 0;                      // how many boxes a day the player can open for a video
};
// Opens a box of the event, or a pack of them, and writes the prizes to the answer. For each box, the player also
// gets a part of the event's artifact. `way` is the name of a ChestOpenType.
void openEventBox(GameServer& server, const Text& way, const EventBoxes& boxes, EventBoxOpenPack& answer);
// Writes these awards to the answer, after grant() has given them to the player. Adds up amounts of the same kind.
void tellPrizes(Player& player, Awards awards, EventBoxOpenPack& answer);
// Returns how many coins or tokens a prize brings at the player's level. The client shows this before a battle.
uint64_t amountNow(GameServer& server, AwardType type);

// --- For the timetable ---

// Call this whenever time has passed, because another event may have begun. Each event with a map has its own
// material for gloves, but the player's stock (`gloves_resource`) shows only that of the present event. So this
// function puts the old material aside, and brings back what he has kept of the new one.
void updateGlovesMaterial(Player& player);
