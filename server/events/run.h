// What the hunt and the event maps have in common, and partly the spin event: the run, its boxes and the event pass.
//
// A player joins the event and then has some days for it, the run. It ends early if the event ends. The player can pay
// to begin the run again.
#pragma once
#include "game/events/event_run.h"
#include "server/common.h"

// The run in the present event.
struct EventRun {
  RECORD(EventRun);
  FIELD(ends, int64_t) = 0;      // 0: the player hasn't joined
  FIELD(boxes_won, int) = 0;     // free boxes
  FIELD(boxes_opened, int) = 0;  // how many of the free boxes are open
};

// --- Conditions of a request. Each of these throws a Refusal if the condition doesn't hold. ---

void needEvent(GameServer& server, GameEventType kind);          // an event of this kind is in progress
void needEventOrEnding(GameServer& server, GameEventType kind);  // the same, or the event is on its last day
void needRun(GameServer& server, GameEventType kind);            // the player has joined and has time left

// --- The run ---

bool isRunOn(GameServer& server);
// Returns how many seconds the run has.
int32_t beginRun(GameServer& server);
void tellRun(GameServer& server, EventRunPack& answer);
// Makes the player's stock hold the material for the gloves of the present event. The timetable calls this when an
// event is on.
void updateGlovesMaterial(Player& player);

// --- The event pass ---

bool hasEventPass(const Player& player);
List<int32_t> eventPass(const Player& player);
int freeResetsUsed(const Player& player);  // today
// Takes the price for beginning the run again. With an event pass, the first resets of a day are free.
void payReset(GameServer& server, int price, int freeADay, PaidPack& answer);

// --- Battles and prizes ---

// Returns the level of the opponents. At level 25, `offset` is added to the player's level. At other levels, the
// difference is in proportion, so that the battles are equally hard.
int fightLevel(const Player& player, int offset);
// Returns how much of this award the player gets if its amount depends on the level.
uint64_t amountNow(GameServer& server, AwardType type);
// Rolls the prizes of a won battle. The player gets material for the event's gloves, or cloth scraps if these gloves
// already have all stars.
Awards fightPrizes(GameServer& server, const Text& prizes);
// Opens a box. It holds one of the prizes, and also a piece of the event's artifact.
void openEventBox(GameServer& server, const Text& way, List<Text> prizes, int price, int videosADay,
                  EventBoxOpenPack& answer);
// Writes awards that the player already has to the answer. Amounts of the same kind are added up.
void tellPrizes(Player& player, Awards awards, EventBoxOpenPack& answer);
