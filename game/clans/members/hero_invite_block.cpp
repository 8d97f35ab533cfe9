#include "game/clans/members/hero_invite_block.h"

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(HeroInviteBlock);

using enum ClanRankType;

namespace {
// Returns the rank that is `steps` steps higher than `rank`, or lower if `steps` is negative.
ClanRankType Neighbour(ClanRankType rank, int steps) {
  return static_cast<ClanRankType>(static_cast<int>(rank) + steps);
}

// Returns a text that tells the player why he can't promote a member of this rank, or an empty text if he can.
Text ReasonNotToPromote(ClanRankType ownRank, ClanRankType memberRank) {
  // The owner can promote everybody. A supervisor can only promote members with the lowest rank, USER.
  bool mayPromote = ownRank == OWNER || memberRank <= USER;
  if (!mayPromote) return LocalizeKey::GetClanHintLockRank();

  // A promoted officer becomes a supervisor, and the number of supervisors in a clan is limited.
  int supervisors = ClanController::Instance ? ClanController::Instance->GetCountSuperusers() : 0;
  bool hasMaxSupervisors = supervisors >= AppSettings::Global()->clans_superusers_limit;
  if (memberRank == OFFICER && hasMaxSupervisors) return LocalizeKey::GetClanHintLimitSuperusers();
  return "";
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

  // If there are no buttons, the health and damage of the player's own hero are shown instead, for comparison. They
  // aren't a part of this object, so they must be shown and hidden separately.
  bool hasButtons = _inviteSwitch->isActiveSelf() || _rankSwitch->isActiveSelf();
  bool isOwnHero = _user->profile->id == MainServerData::Own()->profile->id;
  show(_compareSwitch, isShow && !hasButtons && !isOwnHero);
}

// Returns the rank of the player on this device. Each player's state has its own Clan record, which contains the
// rank of this player.
ClanRankType HeroInviteBlock::OwnRank() const { return _clan->RankType(); }

// Shows the button that invites the other player, if he has no clan and the player's rank allows invitations.
void HeroInviteBlock::ShowInvitation() {
  bool mayInvite = OwnRank() >= OFFICER;
  bool canBeInvited = !_user->HasClan() && _user->profile->level >= AppSettings::Global()->clans_open_level;
  show(_inviteSwitch, mayInvite && canBeInvited);

  Text obstacle;
  if (_clan->IsFull()) obstacle = LocalizeKey::GetClanHintIsFullJoin();
  else if (_user->clan_invited) obstacle = LocalizeKey::GetClanHintHasInvite();
  SetClickOrHint(_inviteButton, _clickInviteAction, obstacle);
}

// Shows the buttons that change the other player's rank, if he is in the same clan and has a lower rank.
void HeroInviteBlock::ShowRanks() {
  bool isSameClan = _user->HasClan() && _user->clan->id == _clan->id;
  bool mayChangeRank = isSameClan && _clan->MayManage() && _user->clan->RankType() < OwnRank();
  show(_rankSwitch, mayChangeRank);
  if (!mayChangeRank) return;

  auto rank = _user->clan->RankType();
  _rankText->setText(LocalizeKey::GetClanRank(rank));
  ShowPromotion(rank);
  ShowDemotion(rank);
}

// Shows the button that gives a member the next higher rank.
void HeroInviteBlock::ShowPromotion(ClanRankType rank) {
  auto higherRank = Neighbour(rank, 1);
  _upRankText->setText(LocalizeKey::GetClanRankUpButton(LocalizeKey::GetClanRank(higherRank)));
  _upRankNote->setText(JsonLocalization::Localize("Clan.RankNote." + nameOf(higherRank)));
  _upRankButton->get<Image>()->setSprite(higherRank == OWNER ? _ownerFrame : _upRankFrame);
  SetClickOrHint(_upRankButton, _clickUpRankAction, ReasonNotToPromote(OwnRank(), rank));
}

// Shows the button that gives a member the next lower rank. If he has the lowest rank, the button throws him out.
void HeroInviteBlock::ShowDemotion(ClanRankType rank) {
  Text buttonText = LocalizeKey::GetClanKickButton();
  Text note;
  if (rank > USER) {
    auto lowerRank = Neighbour(rank, -1);
    buttonText = LocalizeKey::GetClanRankDownButton(LocalizeKey::GetClanRank(lowerRank));

    // The note tells which rights the member keeps. The lowest rank has none.
    if (lowerRank > USER) note = JsonLocalization::Localize("Clan.RankNote." + nameOf(lowerRank));
  }
  _downRankText->setText(buttonText);
  _downRankNote->setText(note);

  // Without a note, the text of the button takes its place.
  auto placeOfNote = _downRankNote->get<LayoutElement>();
  if (placeOfNote) placeOfNote->setIgnored(note.empty());

  SetClickOrHint(_downRankButton, _clickDownRankAction, /*obstacle=*/"");
}

// Sets what the button does. If `obstacle` isn't empty, the button only shows this text. `action` must be a field
// of this block, because the button keeps a reference to it.
void HeroInviteBlock::SetClickOrHint(const Ref<Button>& button, const Ask& action, const Text& obstacle) {
  setClick(button, this, [this, &action] {
    if (action) action(WhileAlive(this, &HeroInviteBlock::UpdatePanel));
  });
  Hint::Add(button, obstacle, !obstacle.empty());
}
