// Functions that write the answers of limited-time events and of the calendar into the player's state. The
// controllers of the events call them as soon as an answer has arrived, before they show anything.
//
// These functions also add what the player has won or bought to his resources. There are two exceptions, for which
// TakeAwards() does this afterwards: SetFromEventSpinClaim() and SetFromCalendarCollect().
#pragma once
#include "game/events/calendar/calendar_request.h"
#include "game/events/hunt/hunt_answers.h"
#include "game/events/moon/moon_answers.h"
#include "game/events/spin/spin_answers.h"

struct MainPack;

// ---- The hunt ----

void SetFromInitHuntEvent(MainPack& main, const HuntPack& answer);
void SetFromJoinHuntEvent(MainPack& main, const HuntJoinPack& answer);
void SetFromBuyBattle(MainPack& main, const HuntBuyBattlePack& answer);  // another attempt after a lost battle
void SetFromBuyHuntTokens(MainPack& main, const HuntBuyTokensPack& answer);
void SetFromClaimHuntToken(MainPack& main, const HuntClaimTokenPack& answer);
void SetFromBuyTrophy(MainPack& main, const HuntBuyTrophyPack& answer);
void SetFromEventOpenChest(MainPack& main, const HuntBoxOpenPack& answer, ChestOpenType type);
void FromResetHunt(MainPack& main, const HuntResetPack& answer);  // the player has started the hunt again

// ---- The map event, which the server calls "moon" ----

void SetFromInitMapEvent(MainPack& main, const MoonPack& answer);
void SetFromJoinMapEvent(MainPack& main, const MoonJoinPack& answer);
void SetFromBuyMapResEvent(MainPack& main, const MoonBuyResourcePack& answer);  // event tickets
void SetFromEventOpenChest(MainPack& main, const MoonBoxOpenPack& answer, ChestOpenType type);
void SetFromResetEvent(MainPack& main, const MoonResetPack& answer);  // the player has started the map again

// ---- The spin event ----

void SetFromSpinData(MainPack& main, const SpinPack& answer);
void SetFromEventSpin(MainPack& main, const SpinDoSpinPack& answer, ChestOpenType type);
void SetFromEventSpinClaim(MainPack& main, const SpinClaimPack& answer);  // the free spin of the day

// ---- The calendar ----

// Marks the day as collected.
void SetFromCalendarCollect(MainPack& main, int32_t day, const CalendarAdventCollectPack& answer);
