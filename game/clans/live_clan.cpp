// Stores the server's answers in a LiveClan. The changes by chat messages are in chat/clan_news.cpp.
#include "game/clans/live_clan.h"
#include "engine/core/language.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/time_units.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
constexpr auto owner = static_cast<int32_t>(ClanRankType::OWNER);
constexpr auto supervisor = static_cast<int32_t>(ClanRankType::SUPERVISOR);

// Removes the clan with this `cmsId` from a list of requests or notices, and returns the clan. `cmsId` is the id of
// the request or notice. Returns null if the list doesn't contain it.
Ptr<Clan> TakeOut(LiveClan::Clans& clans, const Text& cmsId) {
  auto found = FindFirst(clans, &Clan::cms_id, cmsId);
  std::erase(clans, found);
  return found;
}
}  // namespace

// Replaces the data of the player's own clan, and the lists of other clans: those that he can join, that he has
// asked, that have invited him, and that have thrown him out (`kicks`).
void LiveClan::TakeOwnClan(const ClansPack& answer) {
  TakeClan(answer, /*isMy=*/true);
  clan->priv_lvl = answer.priv_lvl;
  not_in_clan = answer.not_in_clan;

  clans_list = answer.clans_list;
  requests = answer.requests;
  invitations = answer.invitations;
  kicks = answer.kicks;
  for (const auto* list : {&clans_list, &invitations, &requests, &kicks}) {
    for (const auto& otherClan : *list) otherClan->Init(/*isMy=*/false);  // reads its rooms and its emblem
  }

  TakeMessages(answer.messages);
  _unpaidBuildTokens = 0;  // the server has subtracted the prices of all builds from the tokens that it sends
}

// Stores the clan with its members and duels. `isMy` tells whether this is the player's own clan.
void LiveClan::TakeClan(const ClansPack& answer, bool isMy) {
  *clan = *answer.clan;  // copies the fields, but `clan` keeps the handlers of its own events
  clan->Init(isMy);

  users = answer.users;
  for (const auto& user : users) user->InitTimer();

  duel_seasons = answer.duel_seasons;
  for (const auto& season : duel_seasons) season->SetClan(clan->id, clan->name);
}

int LiveClan::GetCountUserRank(ClanRankType type) const {
  return static_cast<int>(std::ranges::count(users, type, &ClanUser::RankType));
}
Ptr<ClanUser> LiveClan::GetUserById(const Text& userId) const { return FindFirst(users, &ClanUser::id, userId); }
Ptr<Clan> LiveClan::GetClanById(int clanId) const {
  return FindFirst(clans_list, [clanId](const Clan& listed) { return listed.Id() == clanId; });
}

// --- Members ---

// Stores the new rank of a member, or removes him if he has been thrown out.
void LiveClan::FromChangeRank(const Text& userId, const ClansChangeRankPack& pack) {
  auto user = GetUserById(userId);
  if (!user) return;

  if (pack.kick) {
    DeleteUser(user);
    return;
  }

  if (pack.priv_lvl == owner) DemoteOwner();  // a clan has only one owner
  user->SetRank(pack.priv_lvl);
}

// Called when the player has made another member the owner. A clan has only one owner, so the player becomes a
// supervisor.
void LiveClan::DemoteOwner() {
  clan->priv_lvl = supervisor;
  auto formerOwner = FindFirst(users, &ClanUser::priv_lvl, owner);
  if (formerOwner) formerOwner->SetRank(supervisor);
}

void LiveClan::SetFromBuyClanTokens(const MainPack& main, uint64_t count) {
  auto user = GetUserById(main.profile->id);
  if (user && clan->IsMy) user->AddTokens(count);
}

// --- Settings ---

void LiveClan::SetFromEdit(const Text& descr, int32_t minLevel, const Text& type) {
  clan->descr = descr;
  clan->type_ = type;
  clan->min_level = minLevel;
  EditAction();
}

void LiveClan::SetFromChangeName(const Text& name) {
  clan->name = name;
  clan->SetChangeNameExpTime(AppSettings::Global()->clans_name_change_days_interval * secondsOfDay);
  RenameAction();
}

// Stores the new emblem of the clan, also in `clans_list` if that contains the clan.
void LiveClan::SetFromSaveEmblem(const Text& emblem) {
  auto listed = GetClanById(clan->Id());
  for (const auto& record : {clan, listed}) {
    if (!record) continue;
    record->emblem = emblem;         // the text that the server knows
    record->Emblem.SetData(emblem);  // the emblem that the screens draw
  }
}

// --- Joining ---

// Called when the player has asked to join the clan `asked`. Adds the clan to his requests.
void LiveClan::FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked) {
  // The list of clans can contain the same clan as another object than `asked`. The screens show the object in the
  // list, so change that one.
  auto clanInList = GetClanById(asked->Id());
  auto requestedClan = clanInList ? clanInList : asked;

  requestedClan->cms_id = std::to_string(pack.cms_id);  // the id of the request, which is needed to delete it
  requestedClan->no_join = true;                        // the player can't ask this clan again
  requests.push_back(requestedClan);
  JoinRequestAction(requestedClan->Id());
}

void LiveClan::FromDeleteRequest(const Text& cmsId) {
  auto clanAsked = TakeOut(requests, cmsId);
  if (clanAsked) DeleteRequestAction(clanAsked->Id());
}

void LiveClan::FromDeleteKick(const Text& cmsId) {
  auto formerClan = TakeOut(kicks, cmsId);
  if (!formerClan) return;

  if (kicks.empty()) IndicatorController::Fire<ClanKickSignal>(false);
  DeleteKickAction(formerClan->Id());
}

void LiveClan::FromRejectInvite(int clanId) {
  std::erase_if(invitations, [clanId](const auto& inviter) { return inviter->Id() == clanId; });
  RejectInviteAction(clanId);
}
