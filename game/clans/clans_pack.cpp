// How the state of the clan tab follows answers and pushed messages.
#include "engine/core/language.h"
#include "game/clans/clan_answers.h"
#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/time_units.h"
#include "game/player/indicators/indicator_controller.h"
#include "game/player/main_pack.h"

namespace {
constexpr auto owner = static_cast<int32_t>(ClanRankType::OWNER), supervisor = static_cast<int32_t>(ClanRankType::SUPERVISOR);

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
  InitMembers();
  clan->Init(true);
  if (duel) duel->Init();
  clan->priv_lvl = priv_lvl;
  _isAllMessagesReceived = messages.size() != ClansMessagesPack::pageSize;
  IndicatorController::Fire<ClanKickSignal>(!kicks.empty());
}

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

// --- The chat ---

// Messages that arrive late stand at the list's end, too.
Ptr<ClanMessage> ClansPack::GetFirstMessage() const {
  return messages.empty() ? nullptr : *std::ranges::min_element(messages, {}, &ClanMessage::cms_id);
}

void ClansPack::SetDataMessageFromUser(ClanMessage& message) const {
  message.InitTimer();
  message.SetData(message.prf_id.empty() ? nullptr : GetUserById(message.prf_id));
  if (!message.prf_id_to.empty()) message.SetFromData(GetUserById(message.prf_id_to));
  if (message.prf_level == 0 && message.Data) message.prf_level = message.Data->level;
}

bool ClansPack::AddNewMessage(const Ptr<ClanMessage>& message) {
  SetDataMessageFromUser(*message);
  if (FindFirst(messages, &ClanMessage::cms_id, message->cms_id)) return false;
  bool isNewest = !messages.empty() && messages.front()->cms_id < message->cms_id;
  messages.insert(isNewest ? messages.begin() : messages.end(), message);
  return true;
}

bool ClansPack::FromSendMessage(const Ptr<ClanMessage>& message) {
  if (!AddNewMessage(message)) return false;
  if (auto author = GetUserById(message->prf_id)) author->SetOnline();
  UpdateMessageAction();
  return true;
}

bool ClansPack::FromMessageById(const ClansMessagesPack& pack) {
  bool isAdded = false;
  for (const auto& message : pack.messages) isAdded |= AddNewMessage(message);
  if (isAdded) UpdateMessageAction();
  return isAdded;
}

bool ClansPack::FromOffsetMessage(const ClansMessagesPack& pack) {
  if (pack.messages.size() != ClansMessagesPack::pageSize) _isAllMessagesReceived = true;
  return FromMessageById(pack);
}

void ClansPack::FromReject(Ptr<ClanMessage> message) {
  std::erase_if(messages, [&](const auto& held) { return held->cms_id == message->cms_id; });
  DeleteMessageAction(message->cms_id);
}

void ClansPack::FromAccept(const Ptr<ClanMessage>& message) {
  FromReject(message);
  AddAuthor(*message);
}

// --- Members ---

// Who was accepted here is told of once more by the chat.
void ClansPack::AddUser(const Ptr<ClanUser>& user) {
  if (GetUserById(user->id)) return;
  users.push_back(user);
  AddUserAction(user);
  clan->AddUser();
}

void ClansPack::AddAuthor(const ClanMessage& message) {
  auto user = make<ClanUser>();
  user->id = message.prf_id;
  user->nick = message.prf_nick;
  user->level = message.prf_level;
  user->skin = message.prf_skin;
  user->priv_lvl = static_cast<int32_t>(ClanRankType::USER);
  user->InitTimer();
  AddUser(user);
}

void ClansPack::DeleteUser(const Text& userId) {
  auto user = GetUserById(userId);
  if (!user) return;
  std::erase(users, user);
  DeleteUserAction(user);
  clan->SubUser();
}

void ClansPack::FromChangeRank(const Text& userId, const ClansChangeRankPack& pack) {
  auto user = GetUserById(userId);
  if (!user) return;
  if (pack.kick) return DeleteUser(userId);
  if (pack.priv_lvl == owner) {
    priv_lvl = clan->priv_lvl = supervisor;
    if (auto former = FindFirst(users, &ClanUser::priv_lvl, owner)) former->SetRank(supervisor);
  }
  user->SetRank(pack.priv_lvl);
}

void ClansPack::ChangeRank(const Text& adminId, const Text& userId, int32_t newRank) {
  if (auto admin = GetUserById(adminId); admin && newRank == owner) admin->SetRank(supervisor);
  if (auto user = GetUserById(userId)) user->SetRank(newRank);
}

void ClansPack::SetFromBuyClanTokens(const MainPack& main, uint64_t count) {
  if (auto user = GetUserById(main.profile->id); user && clan->IsMy) user->AddTokens(count);
}

// --- Settings ---

void ClansPack::SetFromEdit(const Text& descr, int32_t minLevel, const Text& type) {
  clan->descr = descr;
  clan->type_ = type;
  clan->min_level = minLevel;
  EditAction();
}

void ClansPack::SetFromChangeName(const Text& name) {
  clan->name = name;
  clan->SetChangeNameExpTime(AppSettings::Global()->clans_name_change_days_interval * secondsOfDay);
}

void ClansPack::SetFromSaveEmblem(const Text& emblem) {
  for (const auto& each : {clan, GetClanById(clan->Id())})
    if (each) each->Emblem.SetData(each->emblem = emblem);
}

// --- The way into a clan ---

// A clan that was found by its name or on a leaderboard isn't among those that are offered.
void ClansPack::FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked) {
  auto entry = GetClanById(asked->Id());
  if (!entry) entry = asked;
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
  if (kicks.empty()) IndicatorController::Fire<ClanKickSignal>(false);
  DeleteKickAction(former->Id());
}

void ClansPack::FromRejectInvite(int clanId) {
  std::erase_if(invitations, [clanId](const auto& inviter) { return inviter->Id() == clanId; });
  RejectInviteAction(clanId);
}
