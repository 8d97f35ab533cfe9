// The chat of a LiveClan, and the changes that a new message causes in the clan.
//
// The same message can arrive several times: as a push notification, and in answers to requests. So each message
// is recognised by its id and applied only once. Messages can also arrive in the wrong order. If two of them are
// about the same thing, for example a member's rank, the newer one counts.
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
// `message` reports that one member has promoted or demoted another. Returns the rank that the player `userId` has
// afterwards. He can be one of the two, or somebody else.
ClanRankType RankAfterPromotion(const ClanMessage& message, const Text& userId, ClanRankType oldRank) {
  using enum ClanRankType;
  if (oldRank == NONE) return NONE;  // he isn't a member

  auto newRank = message.Data->RankType();
  bool isTarget = message.prf_id_to == userId;
  if (isTarget) return newRank;

  // A clan has only one owner. If he makes another member the owner, he becomes a supervisor himself.
  bool isAuthor = message.prf_id == userId;
  bool hasHandedOver = isAuthor && newRank == OWNER;
  return hasHandedOver ? SUPERVISOR : oldRank;
}

// Returns the rank that the player `userId` has after the event that the message reports. The rank NONE means that
// he isn't a member.
ClanRankType RankAfter(const ClanMessage& message, const Text& userId, ClanRankType oldRank) {
  using enum ClanRankType;
  bool isAuthor = message.prf_id == userId;
  bool isTarget = message.prf_id_to == userId;

  switch (message.MessageType()) {
    // The author of these messages is always the new member, even if an officer has accepted his request. Everybody
    // joins as USER. If his rank is higher already, the message about his promotion has arrived before this one.
    case join:
    case inv_a:  // he has accepted an invitation
    case req_a:  // the clan has accepted his request
      return isAuthor ? std::max(oldRank, USER) : oldRank;

    case leave: return isAuthor ? NONE : oldRank;
    case kick: return isTarget ? NONE : oldRank;

    case priv_d:  // demoted
    case priv_u:  // promoted
      return RankAfterPromotion(message, userId, oldRank);
    default: return oldRank;
  }
}

const Text& OwnId() { return MainServerData::Own()->profile->id; }
// Returns the room that the message is about. RoomInfo describes one level of a room, here the new one.
Ptr<RoomInfo> RoomOf(const ClanMessage& message) {
  return AppSettings::Forts()->GetItem(message.Data->BuildingType(), message.Data->BuildingIndex());
}
// Returns by how many seconds one speedup shortens a build.
int SpeedupSeconds() { return AppSettings::Global()->clans_build_speedup_time * secondsOfMinute; }

// Makes this room the clan's current build.
void StartBuild(Clan& clan, const RoomInfo& room, int32_t secondsLeft) {
  ClansBuildStartPack started;
  started.build_exp = secondsLeft;
  clan.SetFromBuildRoom(room.keyword, started);
}
// Changes how long the clan's current build still takes.
void SetBuildSecondsLeft(Clan& clan, int32_t secondsLeft) {
  ClansBuildSpeedupPack shortened;
  shortened.build_exp = secondsLeft;
  clan.SetFromBuildSpeedup(shortened);
}

// Inserts the message at its place in `messages`, which begins with the newest one.
void InsertNewestFirst(List<Ptr<ClanMessage>>& messages, const Ptr<ClanMessage>& message) {
  auto place = std::ranges::lower_bound(messages, message->cms_id, std::greater{}, &ClanMessage::cms_id);
  messages.insert(place, message);
}

// Returns how many messages of this type are newer than `message`.
int64_t CountNewer(const List<Ptr<ClanMessage>>& messages, const ClanMessage& message, ChatMessageType type) {
  return std::ranges::count_if(
      messages, [&](const auto& other) { return other->cms_id > message.cms_id && other->MessageType() == type; });
}
}  // namespace

// --- The chat ---

// Inserts the message at its place in the chat, unless the chat contains it already. Returns whether the message is
// newer than the clan's data. If so, the data has been updated.
bool LiveClan::AddNewMessage(const Ptr<ClanMessage>& message) {
  auto known = FindFirst(messages, &ClanMessage::cms_id, message->cms_id);
  if (known) {
    UpdateAuthorRank(*known, *message);
    return false;
  }

  FillInNamesAndRanks(*message);
  InsertNewestFirst(messages, message);

  bool isNews = message->cms_id > _appliedUpToId;
  if (isNews) ApplyMessage(*message);
  UpdateMessageAction();
  return isNews;
}

// Called when the server sends a message that the chat contains already. If the player has written it, the client
// has added it at once, perhaps with an outdated rank. Takes the right rank from the server's message.
void LiveClan::UpdateAuthorRank(ClanMessage& known, const ClanMessage& received) {
  bool hasRank = received.RankType() != ClanRankType::NONE;
  bool isDifferent = received.priv_lvl != known.priv_lvl;
  if (!hasRank || !isDifferent) return;

  known.priv_lvl = received.priv_lvl;
  DeleteMessageAction(known.cms_id);  // the chat replaces the message's row by a new one
}

// The newest message is in front of the list, so the first one that was written is at the back.
Ptr<ClanMessage> LiveClan::GetFirstMessage() const { return messages.empty() ? nullptr : messages.back(); }

// Stores the newest messages, which the server has sent together with the clan. Older messages that were loaded
// before stay in the chat.
void LiveClan::TakeMessages(const List<Ptr<ClanMessage>>& latest) {
  auto oldMessages = messages;
  bool hadAllMessages = _isAllMessagesReceived;

  messages = latest;
  for (const auto& message : messages) FillInNamesAndRanks(*message);

  // The clan's data, which the server has sent with these messages, already contains all changes that they report,
  // such as new members. The newest message is in front.
  _appliedUpToId = messages.empty() ? 0 : messages.front()->cms_id;
  bool isOldestPage = messages.size() < ClansMessagesPack::pageSize;
  _isAllMessagesReceived = isOldestPage;

  KeepOlderMessages(oldMessages, hadAllMessages);
}

// Called when `messages` contains only the newest messages. Adds the older ones from `oldMessages`, so that they
// needn't be loaded again. Example: if the server has sent the messages 15 to 24, and 1 to 20 were loaded before,
// adds 1 to 14. `hadAllMessages` tells whether `oldMessages` reached back to the first message of the chat.
void LiveClan::KeepOlderMessages(const List<Ptr<ClanMessage>>& oldMessages, bool hadAllMessages) {
  if (messages.empty() || oldMessages.empty()) return;

  // Both lists begin with their newest message. If they don't overlap, there may be messages between them that
  // were never loaded.
  int newestLoadedBefore = oldMessages.front()->cms_id;
  int oldestOfNewPage = messages.back()->cms_id;
  bool overlap = newestLoadedBefore >= oldestOfNewPage;
  if (!overlap) return;

  for (const auto& message : oldMessages) {
    if (message->cms_id < oldestOfNewPage) messages.push_back(message);
  }
  if (hadAllMessages) _isAllMessagesReceived = true;
}

// A message from the server can lack the names, levels and ranks of the members that it names. Fills them in from
// the list of members.
void LiveClan::SetDataMessageFromUser(ClanMessage& message) const {
  message.InitTimer();
  message.SetData(message.prf_id.empty() ? nullptr : GetUserById(message.prf_id));
  if (!message.prf_id_to.empty()) message.SetFromData(GetUserById(message.prf_id_to));
  if (message.prf_level == 0 && message.Data) message.prf_level = message.Data->level;
}

// Marks a request to join as answered, so that the chat no longer shows it. The request stays in `messages`, so
// that AddNewMessage() ignores it if the server sends it again.
void LiveClan::CloseRequest(const ClanMessage& request) {
  constexpr int answered = 1;
  auto listed = FindFirst(messages, &ClanMessage::cms_id, request.cms_id);
  if (listed) listed->flag = answered;
  DeleteMessageAction(request.cms_id);
}

void LiveClan::FromReject(const Ptr<ClanMessage>& request) { CloseRequest(*request); }

void LiveClan::FromAccept(const Ptr<ClanMessage>& request) {
  CloseRequest(*request);
  if (!GetUserById(request->prf_id)) AddUser(*request, ClanRankType::USER);
}

// --- What a new message changes in the clan ---

// Changes the members, the tokens and the builds of the clan as the message reports.
void LiveClan::ApplyMessage(const ClanMessage& message) {
  auto author = GetUserById(message.prf_id);
  if (author) author->SetOnline();

  switch (message.MessageType()) {
    case join:
    case inv_a:  // has accepted an invitation
    case leave:
    case kick:
    case priv_d:  // demoted
    case priv_u:  // promoted
      UpdateMembers(message);
      break;

    // Requests to join the clan, and the answers to them.
    case req_a:  // accepted
      CloseAnsweredRequests(message.prf_id);
      UpdateMembers(message);
      break;
    case req_r:  // rejected
    case req:  // a new request; if its answer has arrived before it, the request must be closed at once
      CloseAnsweredRequests(message.prf_id);
      break;

    case tokens_buy: ApplyBoughtTokens(message); break;
    case build_start: ApplyBuildStart(message); break;
    case build_speedup: ApplyBuildSpeedup(message); break;
    case build_fin: ApplyBuildEnd(message); break;

    // The clan has won enough prestige marks in the leaderboards to show its emblem for some more days.
    case prestige_marks: clan->ExtendEmblem(message.Data->days); break;
    default: break;
  }
}

// Closes the requests of the player `userId` that the clan has accepted or rejected. The chat no longer shows
// them, but they stay in `messages`.
void LiveClan::CloseAnsweredRequests(const Text& userId) {
  bool isAnswered = false;
  for (const auto& message : messages) {  // the newest first, so an answer comes before its request
    // In a request, and also in the answer to it, `prf_id` is the player who wants to join.
    if (message->prf_id != userId) continue;

    auto type = message->MessageType();
    if (type == req_a || type == req_r) isAnswered = true;

    bool isClosed = message->flag != 0;
    bool isOpenRequest = type == req && !isClosed;
    if (isOpenRequest && isAnswered) CloseRequest(*message);
  }
}

// Returns the present rank of the player `userId`. `message` has just been added to the chat, and may have changed
// his rank. Returns NONE if he isn't a member.
ClanRankType LiveClan::LatestRank(const Text& userId, const ClanMessage& message) const {
  // If the server has sent no rank for a member, his RankType() is NONE. He still counts as a member.
  auto user = GetUserById(userId);
  auto rank = user ? std::max(user->RankType(), ClanRankType::USER) : ClanRankType::NONE;

  // A message can arrive late, for example about a promotion after the member was demoted again. So apply `message`
  // and all newer ones in their order. The last change counts. If none of them changes his rank, `rank` stays as it
  // is.
  for (const auto& event : std::views::reverse(messages)) {  // the oldest first
    bool isOlder = event->cms_id < message.cms_id;
    if (!isOlder) rank = RankAfter(*event, userId, rank);
  }
  return rank;
}

// Updates the author of a new message, and the member whom it is about, if there is one.
void LiveClan::UpdateMembers(const ClanMessage& message) {
  UpdateMember(message.prf_id, message);
  UpdateMember(message.prf_id_to, message);
}

// Adds a member, removes him or changes his rank, because a new message says so.
void LiveClan::UpdateMember(const Text& userId, const ClanMessage& message) {
  auto user = GetUserById(userId);
  auto rank = LatestRank(userId, message);
  bool isMember = rank != ClanRankType::NONE;

  if (!user) {
    // Only the author can be added, because the message contains no data about anybody else.
    bool isAuthor = message.prf_id == userId;
    if (isMember && isAuthor) AddUser(message, rank);
    return;
  }

  bool hasOtherRank = user->RankType() != rank;
  if (!isMember) DeleteUser(user);
  else if (hasOtherRank) ChangeRank(*user, rank);
}

void LiveClan::ChangeRank(ClanUser& user, ClanRankType rank) {
  auto rankNumber = static_cast<int32_t>(rank);
  user.SetRank(rankNumber);
  if (user.id == OwnId()) clan->SetRank(rankNumber);
}

// Adds the author of a message to the members of the clan.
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

// Adds the tokens that another member has bought for the clan.
void LiveClan::ApplyBoughtTokens(const ClanMessage& message) {
  bool isOwnPurchase = message.prf_id == OwnId();
  if (isOwnPurchase) return;  // the server's answer to the purchase has added these tokens already

  auto tokens = message.Data->tokens;
  auto buyer = GetUserById(message.prf_id);
  if (buyer) buyer->AddTokens(tokens);

  // The player's state contains the tokens of his clan. With the reason `none`, analytics doesn't count them as a
  // purchase of this player.
  MainServerData::Own()->AddResource(clan_tokens, tokens, CategoryType::none, ReasonType::none);

  // Members may have used these tokens for a build already, and the message about the build may have arrived first.
  SubtractUnpaidPrices();
}

// Subtracts the prices of builds (`_unpaidBuildTokens`) from the clan's tokens. If these are too few, the rest of
// the prices stays unpaid until the message about more tokens arrives.
void LiveClan::SubtractUnpaidPrices() {
  auto& main = *MainServerData::Own();
  auto tokens = main.GetResource(clan_tokens);

  auto paid = std::min(_unpaidBuildTokens, tokens);
  _unpaidBuildTokens -= paid;
  main.SetResource(clan_tokens, tokens - paid, CategoryType::none, ReasonType::none);
}

// Subtracts the price of a room from the clan's tokens, now or when the clan has enough of them.
void LiveClan::SubtractPrice(const RoomInfo& room) {
  _unpaidBuildTokens += static_cast<uint64_t>(room.tokens);
  SubtractUnpaidPrices();
}

// Starts the build that the message reports. The message contains only the room. Its price and its building time
// are in the settings.
void LiveClan::ApplyBuildStart(const ClanMessage& message) {
  auto room = RoomOf(message);
  if (!room) return;

  // The clan has paid for this build, even if the build has ended meanwhile. So subtract the price in any case,
  // except if the player has started the build himself: the server's answer to his request has subtracted it
  // already.
  bool isOwnBuild = message.prf_id == OwnId();
  if (!isOwnBuild) SubtractPrice(*room);

  bool isStartedAlready = clan->build_key == room->keyword;
  if (isStartedAlready) return;
  if (HasBuildEnded(message, *room)) return;  // the message has arrived late

  StartBuild(*clan, *room, BuildSecondsLeft(message, *room));
}

// Returns whether a build has ended already. `start` is the message about its start, which can arrive late.
bool LiveClan::HasBuildEnded(const ClanMessage& start, const RoomInfo& room) const {
  if (clan->HasBuilt(room.BuildType(), room.Index)) return true;

  // A clan builds only one room at a time. So if a newer build has started, this one has ended.
  return CountNewer(messages, start, build_start) > 0;
}

// Returns how many seconds a build still takes. `start` is the message about its start. Members can shorten a
// build, and the messages about that may have arrived before `start`.
int32_t LiveClan::BuildSecondsLeft(const ClanMessage& start, const RoomInfo& room) const {
  int64_t duration = room.build_time * secondsOfMinute;
  int64_t speedups = CountNewer(messages, start, build_speedup);
  return static_cast<int32_t>(duration - start.GetUptime() - speedups * SpeedupSeconds());
}

// Shortens the current build, because another member has paid for that.
void LiveClan::ApplyBuildSpeedup(const ClanMessage& message) {
  bool isOwnSpeedup = message.prf_id == OwnId();
  if (isOwnSpeedup) return;  // the server's answer to the player's request has shortened the build already
  if (!clan->IsBuilding()) return;

  const auto& shortenedBuild = message.Data->build_key;  // empty for the current build
  bool isCurrentBuild = shortenedBuild.empty() || shortenedBuild == clan->build_key;
  if (!isCurrentBuild) return;

  int32_t secondsLeft = clan->GetBuildExpTime();
  SetBuildSecondsLeft(*clan, secondsLeft - SpeedupSeconds());
}

void LiveClan::ApplyBuildEnd(const ClanMessage& message) {
  auto room = RoomOf(message);
  if (room) clan->FinishBuild(room->BuildType(), room->Index);
}

// --- Building ---

namespace {
// Stores the new level of the fort, which is also the level of the clan.
void SetLevel(Clan& clan, int32_t fortLevel) {
  clan.level = fortLevel;
  ClanController::UpLevel(fortLevel);
}

// Each level of the barracks allows the clan to have more members.
void AddPlacesForMembers(Clan& clan, int32_t barracksLevel) {
  auto room = AppSettings::Forts()->GetItem(ClanBuildType::barracks, barracksLevel);
  if (room) clan.users_max += room->AmountBonus;
}
}  // namespace

void Clan::SetFromBuildRoom(const Text& key, const ClansBuildStartPack& pack) {
  build_key = key;
  SetBuildExpTime(pack.build_exp);
  StartBuildAction();
}

void Clan::SetFromBuildSpeedup(const ClansBuildSpeedupPack& pack) {
  SetBuildExpTime(pack.build_exp);
  bool isStillRunning = pack.build_exp >= 1;
  if (isStillRunning) SpeedupAction();  // otherwise, EndBuildAction will run instead
}

// Ends the current build if the server's answer says so. The answer contains the build that has ended last, which
// can also be an earlier one.
void Clan::SetFromBuildCheck(const ClansBuildCheckPack& pack) {
  bool hasEnded = IsBuilding() && build_key == pack.build_key;
  if (hasEnded) FinishBuild(BuildingType(), BuildingIndex());
}

// Ends a build and stores the new level of the room. The game can learn twice that a build has ended: from a chat
// message and from an answer of the server. The second time, the clan may already have started its next build.
void Clan::FinishBuild(ClanBuildType type, int32_t newLevel) {
  bool isCurrentBuild = type == BuildingType() && newLevel == BuildingIndex();  // the index of a room is its level
  if (isCurrentBuild) {
    build_key.clear();
    build_exp = 0;
  }

  bool isNewLevel = !HasBuilt(type, newLevel);
  if (isNewLevel) {
    _roomIndex[type] = newLevel;
    if (type == ClanBuildType::fort) SetLevel(*this, newLevel);
    if (type == ClanBuildType::barracks) AddPlacesForMembers(*this, newLevel);
  }
  EndBuildAction();  // redraws the screens
}

void Clan::ExtendEmblem(int32_t days) {
  emblem_exp += days * secondsOfDay;
  ExpireEmblem += days * secondsOfDay;
}
