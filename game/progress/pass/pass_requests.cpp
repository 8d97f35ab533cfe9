/*
 * Prepares the answers of the battle pass requests: each PostReceive here calls Init() on the
 * entries of its answer's list, and GetByLevel finds a level by its number, not by its position.
 */
#include "game/progress/pass/pass_requests.h"

#include "game/core/find.h"

DESCRIBE(BattlepassListPack);

Ptr<BattlepassTmplDefault> BattlepassListPack::GetByLevel(int level) const {
  return FindFirst(battlepass_list, &BattlepassTmplDefault::level, level);
}

void MainBattlepassServerData::PostReceive(BattlepassListPack& answer) {
  for (const auto& entry : answer.battlepass_list) entry->Init();
}

void BattlepassCollectServerData::PostReceive(BattlepassCollectPack& answer) {
  for (const auto& award : answer.prize_ret) award->Init();
}

void BattlepassCollectAllServerData::PostReceive(BattlepassCollectAllPack& answer) {
  for (const auto& award : answer.prize_ret) award->Init();
}
