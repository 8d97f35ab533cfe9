// The clans' answers in the player's state.
#include "game/clans/clan_answers.h"
#include "game/clans/clan_controller.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

void MainPack::FromCreateClan(const ClansCreatePack& answer) { SetResource(Res::ruby, answer.ruby, buy, R::clan_cteate); }
void MainPack::FromClanInvite() { clan_invited = true; }
void MainPack::FromClanLeave() { clan = make<Clan>(); }
void MainPack::DeleteClan() {
  if (clan) clan->id.clear();
}

void MainPack::FromUpdateClan(const Ptr<Clan>& own) { clan = clan && clan->IsMy ? own : make<Clan>(); }

void MainPack::FromClanChangeRank(const ClansChangeRankPack& answer) {
  if (!clan) return;
  auto changed = clan;
  if (answer.kick) {
    changed->id.clear();
    changed->KickAction();
    clan = nullptr;
  } else if (!IsMy) {
    changed->priv_lvl = answer.priv_lvl;
    changed->ChangeRankAction();
  }
}

void MainPack::SetFromBuildRoom(const ClansBuildStartPack& answer) {
  SetResource(Res::clan_tokens, static_cast<int64_t>(GetResource(Res::clan_tokens)) - answer.clan_tokens_sub, none, R::none);
}

void MainPack::SetFromBuildSpeedup(const ClansBuildSpeedupPack& answer) {
  SetResource(Res::ruby, answer.ruby, buy, R::clan_build_speedup);
  if (clan) clan->SetBuildExpTime(answer.build_exp);
}

void MainPack::SetFromBuyClanTokens(const ClansBuyTokensPack& answer, int32_t count) {
  SetResource(Res::ruby, answer.ruby, buy, R::clan_tokens);
  AddResource(Res::clan_tokens, count, buy, R::ruby);
}
