#include "game/clans/clan_merges.h"

#include "game/clans/clan_controller.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/player/main_pack.h"

using enum CategoryType;
using R = ReasonType;
using Res = ResourceType;

namespace {
// Stores in a member's state that he has been thrown out of his clan.
void RemoveFromClan(MainPack& member, Clan& clan) {
  clan.id.clear();  // the open page about the member still uses this object, and now sees that he has no clan
  clan.KickAction();
  member.clan = nullptr;
}
}  // namespace

void SetFromClanData(MainPack& main, const ClansPack& answer) {
  if (!answer.duel) return;
  main.duel = answer.duel;
  main.duel->Init();
}

void FromCreateClan(MainPack& main, const ClansCreatePack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::clan_cteate);
}
void FromClanInvite(MainPack& otherPlayer) { otherPlayer.clan_invited = true; }
void FromClanLeave(MainPack& main) { main.clan = make<Clan>(); }
void DeleteClan(MainPack& main) {
  if (main.clan) main.clan->id.clear();
}

// Stores the clan `own` in `main`, the state of the player on this device. The state of any other player gets an
// empty clan, because `own` isn't his.
void FromUpdateClan(MainPack& main, const Ptr<Clan>& own) {
  bool isOwnState = main.clan && main.clan->IsMy;
  main.clan = isOwnState ? own : make<Clan>();
}

// Changes the state of `member` after the player on this device has thrown him out of the clan (`answer.kick`), or
// has given him a new rank.
void FromClanChangeRank(MainPack& member, const ClansChangeRankPack& answer) {
  auto clan = member.clan;  // keeps the clan alive, because an event handler may replace `member.clan`
  if (!clan) return;

  if (answer.kick) {
    RemoveFromClan(member, *clan);
    return;
  }

  // Usually `member` is somebody else, because the player can't change his own rank. If others change it, his new
  // rank arrives with the data of his clan.
  bool isOwnState = member.IsMy;
  if (isOwnState) return;
  clan->priv_lvl = answer.priv_lvl;
  clan->ChangeRankAction();
}

void SetFromBuildRoom(MainPack& main, const ClansBuildStartPack& answer) {
  auto tokensBefore = static_cast<int64_t>(main.GetResource(Res::clan_tokens));
  main.SetResource(Res::clan_tokens, tokensBefore - answer.clan_tokens_sub, none, R::none);
}

void SetFromBuildSpeedup(MainPack& main, const ClansBuildSpeedupPack& answer) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::clan_build_speedup);
  if (main.clan) main.clan->SetBuildExpTime(answer.build_exp);
}

void SetFromBuyClanTokens(MainPack& main, const ClansBuyTokensPack& answer, int32_t count) {
  main.SetResource(Res::ruby, answer.ruby, buy, R::clan_tokens);
  main.AddResource(Res::clan_tokens, count, buy, R::ruby);
}
