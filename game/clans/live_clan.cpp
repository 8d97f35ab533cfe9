// How a clan follows answers. What the chat changes in it stands in clan_news.cpp.
#include "game/clans/live_clan.h"
#include "engine/core/language.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/time_units.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
constexpr auto owner = static_cast<int32_t>(ClanRankType::OWNER),
               supervisor = static_cast<int32_t>(ClanRankType::SUPERVISOR);

Ptr<Clan> TakeOut(LiveClan::Clans& clans, const Text& cmsId) {
  auto found = FindFirst(clans, &Clan::cms_id, cmsId);
  std::erase(clans, found);
  return found;
}
}  // namespace

void LiveClan::Take(const ClansPack& answer) {
  TakeOther(answer);
  clan->IsMy = true;
  clan->priv_lvl = answer.priv_lvl;
  not_in_clan = answer.not_in_clan;
  clans_list = answer.clans_list;
  requests = answer.requests;
  invitations = answer.invitations;
  kicks = answer.kicks;
  for (const auto* list : {&clans_list, &invitations, &requests, &kicks})
    for (const auto& other : *list) other->Init(false);
  TakeMessages(answer.messages);
  _unpaid = 0;
}

void LiveClan::TakeOther(const ClansPack& answer) {
  *clan = *answer.clan;
  clan->Init(false);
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
  return FindFirst(clans_list, [clanId](const Clan& other) { return other.Id() == clanId; });
}

// --- Members ---

void LiveClan::FromChangeRank(const Text& userId, const ClansChangeRankPack& pack) {
  auto user = GetUserById(userId);
  if (!user) return;
  if (pack.kick) return DeleteUser(user);
  if (pack.priv_lvl == owner) {
    clan->priv_lvl = supervisor;
    if (auto former = FindFirst(users, &ClanUser::priv_lvl, owner)) former->SetRank(supervisor);
  }
  user->SetRank(pack.priv_lvl);
}

void LiveClan::SetFromBuyClanTokens(const MainPack& main, uint64_t count) {
  if (auto user = GetUserById(main.profile->id); user && clan->IsMy) user->AddTokens(count);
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
}

void LiveClan::SetFromSaveEmblem(const Text& emblem) {
  for (const auto& each : {clan, GetClanById(clan->Id())})
    if (each) each->Emblem.SetData(each->emblem = emblem);
}

// --- The way into a clan ---

// A clan that was found by its name or on a leaderboard isn't among those that are offered.
void LiveClan::FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked) {
  auto entry = GetClanById(asked->Id());
  if (!entry) entry = asked;
  entry->cms_id = std::to_string(pack.cms_id);
  entry->no_join = true;
  requests.push_back(entry);
  JoinRequestAction(entry->Id());
}

void LiveClan::FromDeleteRequest(const Text& cmsId) {
  if (auto asked = TakeOut(requests, cmsId)) DeleteRequestAction(asked->Id());
}

void LiveClan::FromDeleteKick(const Text& cmsId) {
  auto former = TakeOut(kicks, cmsId);
  if (!former) return;
  if (kicks.empty()) IndicatorController::Fire<ClanKickSignal>(false);
  DeleteKickAction(former->Id());
}

void LiveClan::FromRejectInvite(int clanId) {
  std::erase_if(invitations, [clanId](const auto& inviter) { return inviter->Id() == clanId; });
  RejectInviteAction(clanId);
}
