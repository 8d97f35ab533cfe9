// Functions that store the server's answers from a battle in the player's state, MainPack.
#pragma once
#include "game/battle/battle_answers.h"

struct MainPack;

// ---- During the battle

void StartBattle(MainPack& main);      // remembers the player's coins, so that the battle's gain can be reported
void SetFromUseBooster(MainPack& main, const BattleBoosterPack& answer, BoosterType type);
void SetFromAirstrike(MainPack& main, const BattleAirstrikePack& answer);
void SetFromRevive(MainPack& main, const BattleStepPack& answer);

// ---- After the battle

void SetFromWinBattleAds(MainPack& main, const AdsWinPack& answer);  // coins for watching an ad after a victory
void SetFromOpenChestPart(MainPack& main, const ChestPartPack& answer, ChestOpenType type);  // a workshop's chest

// Store the last answer of a won battle. Each of these two functions stores another part of it.
void SetFromEndBattle(MainPack& main, const BattleStepPack& answer);         // the tower and its free chests
void SetFromJewelryEndBattle(MainPack& main, const BattleStepPack& answer);  // the jewelry chest
