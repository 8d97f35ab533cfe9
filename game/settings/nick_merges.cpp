// The player's new name in his state.
#include "game/player/main_pack.h"
#include "game/settings/nick_answers.h"

void MainPack::SetFromChangeNick(const ChangeNickPack& answer, const Text& nick) {
  profile->nick = nick;
  profile->nick_chg_cnt = answer.nick_chg_cnt;
  SetResource(ResourceType::ruby, answer.ruby, CategoryType::buy, ReasonType::change_nick);
}
