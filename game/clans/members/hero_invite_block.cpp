#include "game/clans/members/hero_invite_block.h"

#include "engine/ui/layout.h"
#include "engine/ui/ref_helpers.h"
#include "game/clans/clan_controller.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/config/text/localize_key.h"
#include "game/core/while_alive.h"
#include "game/player/clan.h"
#include "game/player/main_pack.h"
#include "game/ui/widgets/hint.h"

DESCRIBE_COMPONENT(HeroInviteBlock);

using enum ClanRankType;

namespace {
ClanRankType RankAbove(ClanRankType rank) { return static_cast<ClanRankType>(static_cast<int>(rank) + 1); }
ClanRankType RankBelow(ClanRankType rank) { return static_cast<ClanRankType>(static_cast<int>(rank) - 1); }

// Returns a text about what a member of this rank may do.
Text RightsOf(ClanRankType rank) { return JsonLocalization::Localize("Clan.RankNote." + nameOf(rank)); }

// Returns a text that tells the player why he can't promote a member of this rank, or an empty text if he can.
Text ReasonNotToPromote(ClanRankType ownRank, ClanRankType memberRank) {
  // Only an owner or a supervisor sees the button. The owner can promote everybody. A supervisor can only promote
  // members with the lowest rank, USER.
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
  _otherPlayer = user;
  _ownClan = ownClan ? ownClan : make<Clan>();
  UpdatePanel(true);
}

void HeroInviteBlock::UpdatePanel(bool isShow) {
  object().setActive(isShow);
  ShowInvitation();
  ShowRanks();

  bool hasButtons = isShow && (_inviteSwitch->isActiveSelf() || _rankSwitch->isActiveSelf());
  show(_tipSwitch, !hasButtons);
}

// Returns the rank of the player on this device.
ClanRankType HeroInviteBlock::OwnRank() const { return _ownClan->RankType(); }

// Shows the button that invites the other player, if he has no clan and the player's rank allows invitations.
void HeroInviteBlock::ShowInvitation() {
  bool mayInvite = OwnRank() >= OFFICER;
  bool hasNeededLevel = _otherPlayer->profile->level >= AppSettings::Global()->clans_open_level;
  bool canBeInvited = !_otherPlayer->HasClan() && hasNeededLevel;
  show(_inviteSwitch, mayInvite && canBeInvited);

  Text reasonToLock;
  if (_ownClan->IsFull()) reasonToLock = LocalizeKey::GetClanHintIsFullJoin();
  else if (_otherPlayer->clan_invited) reasonToLock = LocalizeKey::GetClanHintHasInvite();
  SetClick(_inviteButton, _clickInviteAction, reasonToLock);
}

// Shows the buttons that change the other player's rank, if he is in the same clan and has a lower rank.
void HeroInviteBlock::ShowRanks() {
  const auto& otherClan = _otherPlayer->clan;
  bool isSameClan = _otherPlayer->HasClan() && otherClan->id == _ownClan->id;
  bool hasLowerRank = isSameClan && otherClan->RankType() < OwnRank();
  bool mayChangeRank = hasLowerRank && _ownClan->MayManage();
  show(_rankSwitch, mayChangeRank);
  if (!mayChangeRank) return;

  auto otherRank = otherClan->RankType();
  _rankText->setText(LocalizeKey::GetClanRank(otherRank));
  ShowPromotion(otherRank);
  ShowDemotion(otherRank);
}

// Shows the button that gives a member the next higher rank.
void HeroInviteBlock::ShowPromotion(ClanRankType rank) {
  auto higherRank = RankAbove(rank);
  _upRankText->setText(LocalizeKey::GetClanRankUpButton(LocalizeKey::GetClanRank(higherRank)));
  _upRankNote->setText(RightsOf(higherRank));
  _upRankButton->get<Image>()->setSprite(higherRank == OWNER ? _ownerFrame : _upRankFrame);
  SetClick(_upRankButton, _clickUpRankAction, ReasonNotToPromote(OwnRank(), rank));
}

// Shows the button that gives a member the next lower rank. If he has the lowest rank, the button throws him out.
void HeroInviteBlock::ShowDemotion(ClanRankType rank) {
  bool isKick = rank <= USER;
  Text buttonText, rightsLeft;
  if (isKick) {
    buttonText = LocalizeKey::GetClanKickButton();
  } else {
    auto lowerRank = RankBelow(rank);
    buttonText = LocalizeKey::GetClanRankDownButton(LocalizeKey::GetClanRank(lowerRank));
    if (lowerRank > USER) rightsLeft = RightsOf(lowerRank);  // the lowest rank has no rights
  }
  _downRankText->setText(buttonText);
  _downRankNote->setText(rightsLeft);

  // If the note about the rights is empty, the text of the button takes its place.
  auto placeOfNote = _downRankNote->get<LayoutElement>();
  if (placeOfNote) placeOfNote->setIgnored(rightsLeft.empty());

  SetClick(_downRankButton, _clickDownRankAction);
}

// Lets the button run `action`, which must be a field of this block, because the button keeps a reference to it. If
// there is a reason to lock the button, a press only shows this reason.
void HeroInviteBlock::SetClick(const Ref<Button>& button, const Ask& action, const Text& reasonToLock) {
  setClick(button, this, [this, &action] {
    if (action) action(WhileAlive(this, &HeroInviteBlock::UpdatePanel));
  });
  Hint::Add(button, reasonToLock, !reasonToLock.empty());
}
