// The clan's chat, and all that a message changes in the clan. Messages come polled, pushed, paged and after an answer:
// late, twice, in any order. So each is known by its id and counts once, and of two that tell of the same thing the
// newer has the last word.
#include <ranges>

#include "game/clans/clan_controller.h"
#include "game/clans/live_clan.h"
#include "game/config/app_settings.h"
#include "game/config/files/clan_fort_setting_data.h"
#include "game/core/find.h"
#include "game/core/time_units.h"
#include "game/player/main_server_data.h"

using enum ChatMessageType;
using ResourceType::clan_tokens;

namespace {
// A member's rank after a message, by his rank before it. NONE: he isn't aboard.
ClanRankType RankAfter(const ClanMessage& news, const Text& userId, ClanRankType rank) {
  using enum ClanRankType;
  bool acts = news.prf_id == userId, isMeant = news.prf_id_to == userId;
  switch (news.MessageType()) {
    case join:
    case req_a:
    case inv_a: return acts ? std::max(rank, USER) : rank;
    case leave: return acts ? NONE : rank;
    case kick: return isMeant ? NONE : rank;
    case priv_d:
    case priv_u:
      if (rank == NONE) return NONE;
      if (isMeant) return news.Data->RankType();
      return acts && news.Data->RankType() == OWNER ? SUPERVISOR : rank;  // he has handed the clan over
    default: return rank;
  }
}

const Text& OwnId() { return MainServerData::Own()->profile->id; }
Ptr<RoomInfo> RoomOf(const ClanMessage& news) {
  return AppSettings::Forts()->GetItem(news.Data->BuildingType(), news.Data->BuildingIndex());
}
int SpeedupTime() { return AppSettings::Global()->clans_build_speedup_time * secondsOfMinute; }
}  // namespace

// --- The chat ---

bool LiveClan::AddNewMessage(const Ptr<ClanMessage>& message) {
  if (auto known = FindFirst(messages, &ClanMessage::cms_id, message->cms_id)) {
    CorrectRank(*known, *message);
    return false;
  }
  SetDataMessageFromUser(*message);
  messages.insert(std::ranges::lower_bound(messages, message->cms_id, std::greater{}, &ClanMessage::cms_id), message);
  bool isNews = message->cms_id > _lastWholeId;  // what is older, the clan had counted when it was loaded
  if (isNews) Count(*message);
  UpdateMessageAction();
  return isNews;
}

// His own line stands there at once, with the rank that he thought he had: somebody may just have changed it.
void LiveClan::CorrectRank(ClanMessage& known, const ClanMessage& told) {
  if (told.RankType() == ClanRankType::NONE || told.priv_lvl == known.priv_lvl) return;
  known.priv_lvl = told.priv_lvl;
  DeleteMessageAction(known.cms_id);  // a new row takes its place
}

Ptr<ClanMessage> LiveClan::GetFirstMessage() const { return messages.empty() ? nullptr : messages.back(); }

// The chat goes on from where he has read back to, unless the latest page doesn't join that.
void LiveClan::TakeMessages(const List<Ptr<ClanMessage>>& latest) {
  auto read = std::exchange(messages, latest);
  for (const auto& message : messages) SetDataMessageFromUser(*message);
  _lastWholeId = messages.empty() ? 0 : messages.front()->cms_id;
  bool hadAll = std::exchange(_isAllMessagesReceived, messages.size() != ClansMessagesPack::pageSize);
  bool isGap = messages.empty() || read.empty() || read.front()->cms_id < GetFirstMessage()->cms_id;
  if (isGap) return;
  std::ranges::copy_if(read, std::back_inserter(messages),
                       [oldest = GetFirstMessage()->cms_id](const auto& message) { return message->cms_id < oldest; });
  _isAllMessagesReceived |= hadAll;
}

void LiveClan::SetDataMessageFromUser(ClanMessage& message) const {
  message.InitTimer();
  message.SetData(message.prf_id.empty() ? nullptr : GetUserById(message.prf_id));
  if (!message.prf_id_to.empty()) message.SetFromData(GetUserById(message.prf_id_to));
  if (message.prf_level == 0 && message.Data) message.prf_level = message.Data->level;
}

// The request stays, marked as answered, so that it is known when it comes again.
void LiveClan::FromReject(const Ptr<ClanMessage>& message) {
  if (auto request = FindFirst(messages, &ClanMessage::cms_id, message->cms_id)) request->flag = 1;
  DeleteMessageAction(message->cms_id);
}

void LiveClan::FromAccept(const Ptr<ClanMessage>& message) {
  FromReject(message);
  if (!GetUserById(message->prf_id)) AddUser(*message, ClanRankType::USER);
}

// --- What it changes ---

void LiveClan::Count(const ClanMessage& news) {
  if (auto author = GetUserById(news.prf_id)) author->SetOnline();
  switch (news.MessageType()) {
    case req:
    case req_r: return CloseRequests(news.prf_id);
    case req_a: CloseRequests(news.prf_id); [[fallthrough]];
    case join:
    case inv_a:
    case leave:
    case kick:
    case priv_d:
    case priv_u: CountMember(news.prf_id, news); return CountMember(news.prf_id_to, news);
    case tokens_buy: return CountTokens(news);
    case build_start: return CountBuildStart(news);
    case build_speedup: return CountBuildSpeedup(news);
    case build_fin:
      if (auto room = RoomOf(news)) clan->FinishBuild(room->BuildType(), room->Index);
      return;
    case prestige_marks: return clan->ExtendEmblem(news.Data->days);
    default: return;
  }
}

// Whoever of the clan has answered a request, it is answered for all.
void LiveClan::CloseRequests(const Text& userId) {
  bool isAnswered = false;
  for (const auto& message : messages) {
    if (message->prf_id != userId) continue;
    auto type = message->MessageType();
    isAnswered |= type == req_a || type == req_r;
    if (type == req && isAnswered && !message->flag) FromReject(message);
  }
}

void LiveClan::CountMember(const Text& userId, const ClanMessage& news) {
  auto user = GetUserById(userId);
  auto rank = user ? std::max(user->RankType(), ClanRankType::USER) : ClanRankType::NONE;
  for (const auto& message : std::views::reverse(messages))
    if (message->cms_id >= news.cms_id) rank = RankAfter(*message, userId, rank);
  bool isAboard = rank != ClanRankType::NONE;
  if (!user && isAboard && news.prf_id == userId) return AddUser(news, rank);
  if (!user || user->RankType() == rank) return;
  if (!isAboard) return DeleteUser(user);
  auto level = static_cast<int32_t>(rank);
  user->SetRank(level);
  if (userId == OwnId()) clan->SetRank(level);
}

void LiveClan::AddUser(const ClanMessage& author, ClanRankType rank) {
  auto user = make<ClanUser>();
  user->id = author.prf_id;
  user->nick = author.prf_nick;
  user->level = author.prf_level;
  user->skin = author.prf_skin;
  user->priv_lvl = static_cast<int32_t>(rank);
  user->InitTimer();
  users.push_back(user);
  AddUserAction(user);
  clan->AddUser();
}

void LiveClan::DeleteUser(const Ptr<ClanUser>& user) {
  std::erase(users, user);
  DeleteUserAction(user);
  clan->SubUser();
}

// What the player himself buys and builds with is counted by the server's answer.
void LiveClan::CountTokens(const ClanMessage& news) {
  if (news.prf_id == OwnId()) return;
  auto tokens = news.Data->tokens;
  if (auto buyer = GetUserById(news.prf_id)) buyer->AddTokens(tokens);
  MainServerData::Own()->AddResource(clan_tokens, tokens, CategoryType::none, ReasonType::none);
  PayForBuild(0);
}

// It may be told of before the tokens for it.
void LiveClan::PayForBuild(uint64_t price) {
  auto& main = *MainServerData::Own();
  auto tokens = main.GetResource(clan_tokens);
  _unpaid += price;
  auto paid = std::min(_unpaid, tokens);
  _unpaid -= paid;
  main.SetResource(clan_tokens, tokens - paid, CategoryType::none, ReasonType::none);
}

// The message only names the building; price and time are the configuration's.
void LiveClan::CountBuildStart(const ClanMessage& news) {
  auto room = RoomOf(news);
  if (!room) return;
  if (news.prf_id != OwnId()) PayForBuild(static_cast<uint64_t>(room->tokens));
  auto since = [&](ChatMessageType type) {
    return std::ranges::count_if(
        messages, [&](const auto& later) { return later->cms_id > news.cms_id && later->MessageType() == type; });
  };
  if (clan->HasBuilt(room->BuildType(), room->Index) || clan->build_key == room->keyword || since(build_start)) return;
  ClansBuildStartPack started;
  started.build_exp = static_cast<int32_t>(room->build_time * secondsOfMinute - news.GetUptime() -
                                           since(build_speedup) * SpeedupTime());
  clan->SetFromBuildRoom(room->keyword, started);
}

void LiveClan::CountBuildSpeedup(const ClanMessage& news) {
  const auto& key = news.Data->build_key;
  bool isOfOtherBuild = !clan->IsBuilding() || (!key.empty() && key != clan->build_key);
  if (isOfOtherBuild || news.prf_id == OwnId()) return;
  ClansBuildSpeedupPack hurried;
  hurried.build_exp = clan->GetBuildExpTime() - SpeedupTime();
  clan->SetFromBuildSpeedup(hurried);
}

// --- The clan's own part in it ---

void Clan::SetFromBuildRoom(const Text& key, const ClansBuildStartPack& pack) {
  build_key = key;
  SetBuildExpTime(pack.build_exp);
  StartBuildAction();
}

void Clan::SetFromBuildSpeedup(const ClansBuildSpeedupPack& pack) {
  SetBuildExpTime(pack.build_exp);
  if (pack.build_exp >= 1) SpeedupAction();
}

// The answer names the build that has ended last, which may be an earlier one.
void Clan::SetFromBuildCheck(const ClansBuildCheckPack& pack) {
  if (IsBuilding() && build_key == pack.build_key) FinishBuild(BuildingType(), BuildingIndex());
}

void Clan::FinishBuild(ClanBuildType type, int32_t index) {
  if (type == BuildingType() && index == BuildingIndex()) build_key.clear(), build_exp = 0;
  if (!HasBuilt(type, index)) {
    _roomIndex[type] = index;
    if (type == ClanBuildType::fort) level = index;
    auto room = AppSettings::Forts()->GetItem(type, index);
    if (room && type == ClanBuildType::barracks) users_max += room->AmountBonus;
    if (type == ClanBuildType::fort) ClanController::UpLevel(level);
  }
  EndBuildAction();
}

void Clan::ExtendEmblem(int32_t days) {
  emblem_exp += days * secondsOfDay;
  ExpireEmblem += days * secondsOfDay;
}
