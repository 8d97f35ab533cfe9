/*
 * The name comes from the caller; the change counter and the rubies come from the answer.
 */
#include "game/settings/nick_merges.h"

#include "game/player/main_pack.h"

void SetFromChangeNick(MainPack& main, const ChangeNickPack& answer, const Text& nick) {
  main.profile->nick = nick;
  main.profile->nick_chg_cnt = answer.nick_chg_cnt;
  main.SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::change_nick);
}
