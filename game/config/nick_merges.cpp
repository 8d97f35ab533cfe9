// The player's new name in his state.
#include "game/config/nick_answers.h"
#include "game/net/main_pack.h"

void MainPack::SetFromChangeNick(const ChangeNickPack& answer, const Text& nick) {
  profile->nick = nick;
  profile->nick_chg_cnt = answer.nick_chg_cnt;
  SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::change_nick);
}
