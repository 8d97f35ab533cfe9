// Functions that merge a battle's answers into the player's state.
#pragma once
#include "game/battle/battle_answers.h"

struct MainPack;

// During the battle.
void StartBattle(MainPack& main);      // remembers the player's coins, so that the battle's gain can be reported
void SetFromUseBooster(MainPack& main, const BattleBoosterPack& answer, BoosterType type);
void SetFromAirstrike(MainPack& main, const BattleAirstrikePack& answer);
void SetFromRevive(MainPack& main, const BattleStepPack& answer);

// After the battle.
void SetFromWinBattleAds(MainPack& main, const AdsWinPack& answer);  // coins for watching an ad after a victory
void SetFromOpenChestPart(MainPack& main, const ChestPartPack& answer, ChestOpenType type);  // a workshop's chest

// Call these two functions with the last answer of a won battle. Each of them copies one part of the answer into
// the player's state.
void SetFromEndBattle(MainPack& main, const BattleStepPack& answer);         // the tower and its free chests
void SetFromJewelryEndBattle(MainPack& main, const BattleStepPack& answer);  // the jewelry chest
