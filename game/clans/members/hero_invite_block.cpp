#include "game/clans/members/hero_invite_block.h"

#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(HeroInviteBlock);

using enum ClanRankType;

namespace {
// Empty when he may be raised.
Text WhyNotRaise(ClanRankType own, ClanRankType his) {
  if (own != OWNER && his > USER) return LocalizeKey::GetClanHintLockRank();
  int supervisors = ClanController::Instance ? ClanController::Instance->GetCountSuperusers() : 0;
  return his == OFFICER && supervisors >= AppSettings::Global()->clans_superusers_limit
             ? LocalizeKey::GetClanHintLimitSuperusers()
             : "";
}
}  // namespace

void HeroInviteBlock::Init(const Ptr<MainPack>& user, const Ptr<Clan>& ownClan) {
  _user = user;
  _clan = ownClan ? ownClan : make<Clan>();
  UpdatePanel(true);
}

void HeroInviteBlock::UpdatePanel(bool isShow) {
  object().setActive(isShow);
  ShowInvitation();
  ShowRanks();
}

void HeroInviteBlock::ShowInvitation() {
  show(_inviteSwitch, !_user->HasClan() && _clan->RankType() >= OFFICER &&
                          _user->profile->level >= AppSettings::Global()->clans_open_level);
  Text obstacle;
  if (_clan->IsFull()) obstacle = LocalizeKey::GetClanHintIsFullJoin();
  else if (_user->clan_invited) obstacle = LocalizeKey::GetClanHintHasInvite();
  Bind(_inviteButton, _clickInviteAction, obstacle);
}

void HeroInviteBlock::ShowRanks() {
  bool isBelow = _user->HasClan() && _user->clan->id == _clan->id && _clan->MayManage() &&
                 _user->clan->RankType() < _clan->RankType();
  show(_rankSwitch, isBelow);
  if (!isBelow) return;
  auto rank = _user->clan->RankType();
  _rankText->setText(LocalizeKey::GetClanRank(rank));
  _downRankText->setText(rank == USER ? LocalizeKey::GetClanKickButton() : LocalizeKey::GetClanRankDownButton());
  Bind(_upRankButton, _clickUpRankAction, WhyNotRaise(_clan->RankType(), rank));
  Bind(_downRankButton, _clickDownRankAction, "");
}

void HeroInviteBlock::Bind(const Ref<Button>& button, const Ask& action, const Text& obstacle) {
  setClick(button, this, [this, &action] {
    if (!action) return;
    action(WhileAlive(this, &HeroInviteBlock::UpdatePanel));
  });
  Hint::Add(button, obstacle, !obstacle.empty());
}
