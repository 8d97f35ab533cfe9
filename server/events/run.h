// What the hunt and the event maps share: a run of some days from joining, boxes, the pass, starting again.
#pragma once
#include "game/events/event_run.h"
#include "server/common.h"

// Of the event that is on; the next one begins without it.
struct EventRun {
  RECORD(EventRun);
  FIELD(ends, int64_t) = 0;                // 0: he hasn't joined
  FIELD(boxes_won, int) = 0;
  FIELD(boxes_opened, int) = 0;            // of these
};

// Each refuses unless an event of that kind is in progress, or at least not over; or unless his run in it is on.
void needEvent(GameServer& server, GameEventType kind);
void needEventOrEnding(GameServer& server, GameEventType kind);
void needRun(GameServer& server, GameEventType kind);

// Told by the timetable.
void updateGlovesMaterial(Player& player);

bool isRunOn(GameServer& server);
int32_t beginRun(GameServer& server);      // the seconds that it has
void tellRun(GameServer& server, EventRunPack& answer);

bool hasEventPass(const Player& player);
List<int32_t> eventPass(const Player& player);
int freeResetsUsed(const Player& player);
// With a pass the first ones of a day are free.
void payReset(GameServer& server, int price, int freeADay, PaidPack& answer);

// Of the opponents in a fight. The offset is meant for level 25 and grows with his own, so that it feels alike at any.
int fightLevel(const Player& player, int offset);
// What `type:0` pays at his level.
uint64_t amountNow(GameServer& server, AwardType type);
// Of a fight's prizes he gets the material of the event's gloves or, once these have all their stars, cloth scraps.
Awards fightPrizes(GameServer& server, const Text& prizes);
// Beside one of its prizes, every box holds a piece of the event's artifact.
void openEventBox(GameServer& server, const Text& way, List<Text> prizes, int price, int videosADay,
                  EventBoxOpenPack& answer);
// Of prizes that he has been granted; amounts of one kind are added up.
void tellPrizes(Player& player, Awards awards, EventBoxOpenPack& answer);
