// How the state of the clan tab follows answers. What the chat changes in it stands in clan_news.cpp.
#include "engine/core/language.h"
#include "game/clans/clan_answers.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/time_units.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
constexpr auto owner = static_cast<int32_t>(ClanRankType::OWNER), supervisor = static_cast<int32_t>(ClanRankType::SUPERVISOR);

// `cmsId` is the number of the entry in its list, not the clan's id. Returns null if no entry has
// it.
Ptr<Clan> TakeOut(ClansPack::Clans& clans, const Text& cmsId) {
  auto found = FindFirst(clans, &Clan::cms_id, cmsId);
  std::erase(clans, found);
  return found;
}
}  // namespace

void ClansPack::Init() {
  for (const auto& message : messages) SetDataMessageFromUser(*message);
  for (const auto* list : {&clans_list, &invitations, &requests, &kicks})
    for (const auto& other : *list) other->Init(false);
  // Must come before the clan is used below, because it creates an empty clan if the answer has
  // none.
  InitMembers();
  clan->Init(true);
  if (duel) duel->Init();
  clan->priv_lvl = priv_lvl;
  // A page with exactly pageSize messages may have more beyond it. Any other size, including 0,
  // counts as the whole chat.
  _isAllMessagesReceived = messages.size() != ClansMessagesPack::pageSize;
  _lastWholeId = messages.empty() ? 0 : messages.front()->cms_id;
  // Also fires with false, so that a mark from earlier data goes out.
  IndicatorController::Fire<ClanKickSignal>(!kicks.empty());
}

// Leaves the chat, the lists of clans and the kick indicator untouched, unlike Init().
void ClansPack::InitOther() {
  InitMembers();
  clan->Init(false);
}

void ClansPack::InitMembers() {
  if (!clan) clan = make<Clan>();
  for (const auto& user : users) user->InitTimer();
  for (const auto& season : duel_seasons) season->SetClan(clan->id, upperCase(clan->name));
}

int ClansPack::GetCountUserRank(ClanRankType type) const { return static_cast<int>(std::ranges::count(users, type, &ClanUser::RankType)); }
Ptr<ClanUser> ClansPack::GetUserById(const Text& userId) const { return FindFirst(users, &ClanUser::id, userId); }
Ptr<Clan> ClansPack::GetClanById(int clanId) const {
  return FindFirst(clans_list, [clanId](const Clan& other) { return other.Id() == clanId; });
}

// --- Members ---

void ClansPack::FromChangeRank(const Text& userId, const ClansChangeRankPack& pack) {
  auto user = GetUserById(userId);
  if (!user) return;
  if (pack.kick) return DeleteUser(user);
  if (pack.priv_lvl == owner) {
    priv_lvl = clan->priv_lvl = supervisor;
    // The former owner has to be found before `user` gets his new rank, or the search could return
    // the new owner instead.
    if (auto former = FindFirst(users, &ClanUser::priv_lvl, owner)) former->SetRank(supervisor);
  }
  user->SetRank(pack.priv_lvl);
}

void ClansPack::SetFromBuyClanTokens(const MainPack& main, uint64_t count) {
  // Does nothing if the player isn't in the member list or the clan isn't his own.
  if (auto user = GetUserById(main.profile->id); user && clan->IsMy) user->AddTokens(count);
}

// --- Settings ---

void ClansPack::SetFromEdit(const Text& descr, int32_t minLevel, const Text& type) {
  clan->descr = descr;
  clan->type_ = type;
  clan->min_level = minLevel;
  // Fires last, so that handlers see all three new values.
  EditAction();
}

void ClansPack::SetFromChangeName(const Text& name) {
  clan->name = name;
  // The setting counts days, so 2 days become 172800 seconds.
  clan->SetChangeNameExpTime(AppSettings::Global()->clans_name_change_days_interval * secondsOfDay);
}

// The clan may also stand in `clans_list` as a separate object, so both get the emblem. If it
// isn't listed, the lookup gives null and is skipped.
void ClansPack::SetFromSaveEmblem(const Text& emblem) {
  for (const auto& each : {clan, GetClanById(clan->Id())})
    if (each) each->Emblem.SetData(each->emblem = emblem);
}

// --- The way into a clan ---

// A clan that was found by its name or on a leaderboard isn't among those that are offered.
void ClansPack::FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked) {
  auto entry = GetClanById(asked->Id());
  if (!entry) entry = asked;
  // FromDeleteRequest() later finds the entry by this number.
  entry->cms_id = std::to_string(pack.cms_id);
  entry->no_join = true;
  requests.push_back(entry);
  JoinRequestAction(entry->Id());
}

void ClansPack::FromDeleteRequest(const Text& cmsId) {
  if (auto asked = TakeOut(requests, cmsId)) DeleteRequestAction(asked->Id());
}

void ClansPack::FromDeleteKick(const Text& cmsId) {
  auto former = TakeOut(kicks, cmsId);
  if (!former) return;
  // The indicator stays on until the last notice is gone.
  if (kicks.empty()) IndicatorController::Fire<ClanKickSignal>(false);
  DeleteKickAction(former->Id());
}

void ClansPack::FromRejectInvite(int clanId) {
  // Matches by the clan's id, unlike the two methods above, and fires the action even if nothing
  // was removed.
  std::erase_if(invitations, [clanId](const auto& inviter) { return inviter->Id() == clanId; });
  RejectInviteAction(clanId);
}
