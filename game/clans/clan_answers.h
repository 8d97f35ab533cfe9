// The clans' requests: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/clan.h"
#include "game/player/competition_data.h"

struct ClansChangeRankPack;
struct ClansJoinPack;
struct ClansMessagesPack;
struct MainPack;

// The clan tab: the own clan with members and chat, or clans to join. `messages`: the newest first.
struct ClansPack : ReceiveData {
  RECORD(ClansPack, ReceiveData);
  FIELD(id, int32_t) = 0;
  FIELD(priv_lvl, int32_t) = 0;
  FIELD(clan, Ptr<Clan>) = make<Clan>();
  FIELD(users, List<Ptr<ClanUser>>);
  FIELD(messages, List<Ptr<ClanMessage>>);
  FIELD(not_in_clan, bool) = false;
  FIELD(clans_list, List<Ptr<Clan>>);
  FIELD(no_join, bool) = false;
  FIELD(requests, List<Ptr<Clan>>);
  FIELD(invitations, List<Ptr<Clan>>);
  FIELD(kicks, List<Ptr<Clan>>);
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(duel, Ptr<DuelData>) = make<DuelData>();

  using Clans = List<Ptr<Clan>>;
  Action<> UpdateMessageAction, EditAction;
  Action<int> DeleteMessageAction;                         // (the message's id)
  Action<int> DeleteRequestAction, DeleteKickAction, JoinRequestAction, RejectInviteAction;      // (the clan's id)
  Action<Ptr<ClanUser>> AddUserAction, DeleteUserAction;
  Action<Clans, Clans, Clans> SearchAction;                // (found, invitations, requests)

  void Init();
  void InitOther();                                        // of a clan that is only looked at
  ClanRankType RankType() const { return static_cast<ClanRankType>(priv_lvl); }
  int GetCountUserRank(ClanRankType type) const;
  Ptr<ClanUser> GetUserById(const Text& userId) const;
  Ptr<Clan> GetClanById(int clanId) const;                 // among those that are offered

  // The chat, and what it changes in the clan: clan_news.cpp.
  bool AddNewMessage(const Ptr<ClanMessage>& message);     // the only way in; true for news
  int LastWholeId() const { return _lastWholeId; }         // no message up to this one is missing
  void SetLastWholeId(int cmsId) { _lastWholeId = std::max(_lastWholeId, cmsId); }
  bool IsAllMessagesReceived() const { return _isAllMessagesReceived; }
  void SetAllMessagesReceived() { _isAllMessagesReceived = true; }
  Ptr<ClanMessage> GetFirstMessage() const;                // the oldest that is here
  // Of the same clan, under his hands: the chat goes on from where he has read back to, and dialogs keep the clan that they show.
  void Renew(const ClansPack& fresh);
  void FromReject(const Ptr<ClanMessage>& message);
  void FromAccept(const Ptr<ClanMessage>& message);

  // What the player does to the members.
  void FromChangeRank(const Text& userId, const ClansChangeRankPack& pack);
  void SetFromBuyClanTokens(const MainPack& main, uint64_t count);

  // Settings.
  void SetFromEdit(const Text& descr, int32_t minLevel, const Text& type);
  void SetFromChangeName(const Text& name);
  void SetFromSaveEmblem(const Text& emblem);

  // The way into a clan.
  void SetFromSearch(const Clans& clans, const Clans& invited, const Clans& asked) { SearchAction(clans, invited, asked); }
  void FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked);
  void FromDeleteRequest(const Text& cmsId);
  void FromDeleteKick(const Text& cmsId);
  void FromRejectInvite(int clanId);

 private:
  void InitMembers();
  void SetDataMessageFromUser(ClanMessage& message) const;
  void CorrectRank(ClanMessage& known, const ClanMessage& told);
  void Count(const ClanMessage& news);
  void CloseRequests(const Text& userId);
  void CountMember(const Text& userId, const ClanMessage& news);
  void AddUser(const ClanMessage& author, ClanRankType rank);
  void DeleteUser(const Ptr<ClanUser>& user);
  void CountTokens(const ClanMessage& news);
  void PayForBuild(uint64_t price);
  void CountBuildStart(const ClanMessage& news);
  void CountBuildSpeedup(const ClanMessage& news);

  int _lastWholeId = 0;
  bool _isAllMessagesReceived = false;
  uint64_t _unpaid = 0;                                    // for builds that were told of before the tokens for them
};

struct ClansGetClanPost {
  RECORD(ClansGetClanPost);
  FIELD(id, Text);
};

// A name, or a public id.
struct ClansSearchPost {
  RECORD(ClansSearchPost);
  FIELD(search, Text);
  FIELD(can_join, int32_t) = 0;
};
struct ClansSearchPack : ReceiveData {
  RECORD(ClansSearchPack, ReceiveData);
  FIELD(clans_list, List<Ptr<Clan>>);
};

struct ClansJoinPost {
  RECORD(ClansJoinPost);
  FIELD(id, int32_t) = -1;
};
// `request`: he has asked, and waits for the clan's answer.
struct ClansJoinPack : DonePack {
  RECORD(ClansJoinPack, DonePack);
  FIELD(cms_id, int32_t) = 0;
  FIELD(request, bool) = false;
};

struct ClansLeavePack : ReceiveData {
  RECORD(ClansLeavePack, ReceiveData);
  FIELD(destroy, bool) = false;
  FIELD(leave, bool) = false;
};

struct ClansInvitePost {
  RECORD(ClansInvitePost);
  FIELD(prf_id, Text);
};

// The player answers a clan's invitation, or somebody's request to join.
ENUM(ClanActionType, accept, reject);
struct ClansInviteActionPost {
  RECORD(ClansInviteActionPost);
  FIELD(id, int32_t) = -1;
  FIELD(action, ClanActionType) = ClanActionType::accept;
};
struct ClansReqActionPost {
  RECORD(ClansReqActionPost);
  FIELD(cms_id, int32_t) = -1;
  FIELD(action, ClanActionType) = ClanActionType::accept;
};
struct ClansActionPack : ReceiveData {
  RECORD(ClansActionPack, ReceiveData);
  FIELD(reject, bool) = false;
  FIELD(accept, bool) = false;
  FIELD(in_clan, bool) = false;            // who asked has found another clan
};

// The player's own request, or the notice that he was removed.
struct ClansDeletePost {
  RECORD(ClansDeletePost);
  FIELD(cms_id, Text);
};

struct ClansEditPost {
  RECORD(ClansEditPost);
  FIELD(descr, Text);
  FIELD(min_level, int32_t) = -1;
  FIELD(type_, Text);
};
struct ClansChangeNamePost {
  RECORD(ClansChangeNamePost);
  FIELD(name, Text);
};
struct ClansSaveEmblemPost {
  RECORD(ClansSaveEmblemPost);
  FIELD(emblem, Text);
};

// `new`: 1 for the latest messages after that id, 0 for those just before it.
struct ClansOffsetMessagePost {
  RECORD(ClansOffsetMessagePost);
  FIELD(offset, int32_t) = 0;
  FIELD(new_, int32_t) = 0;
};
struct ClansMessageByIdPost {
  RECORD(ClansMessageByIdPost);
  FIELD(ids, int32_t) = 0;
};
// The newest first.
struct ClansMessagesPack : ReceiveData {
  static constexpr size_t pageSize = 10;
  RECORD(ClansMessagesPack, ReceiveData);
  FIELD(messages, List<Ptr<ClanMessage>>);
};

struct ClansSendMessagePost {
  RECORD(ClansSendMessagePost);
  FIELD(text, Text);
};
// -1: it wasn't taken.
struct ClansSendMessagePack : ReceiveData {
  RECORD(ClansSendMessagePack, ReceiveData);
  FIELD(cms_id, int32_t) = -1;
};

struct ClansCreatePost {
  RECORD(ClansCreatePost);
  FIELD(name, Text);
  FIELD(descr, Text);
  FIELD(min_level, int32_t) = -1;
  FIELD(type_, Text);
};
// `id` -1: refused.
struct ClansCreatePack : PaidPack {
  RECORD(ClansCreatePack, PaidPack);
  FIELD(id, int32_t) = -1;
};

// `direction`: "up" or "down".
struct ClansChangeRankPost {
  RECORD(ClansChangeRankPost);
  FIELD(prf_id, Text);
  FIELD(direction, Text);
};
struct ClansChangeRankPack : ReceiveData {
  RECORD(ClansChangeRankPack, ReceiveData);
  FIELD(priv_lvl, int32_t) = 0;
  FIELD(cms_id, int32_t) = 0;
  FIELD(kick, bool) = false;
  FIELD(clan_superusers_limit, bool) = false;
};

// A building and its level: "lab_2".
struct ClansBuildStartPost {
  RECORD(ClansBuildStartPost);
  FIELD(key, Text);
};
struct ClansBuildStartPack : ReceiveData {
  RECORD(ClansBuildStartPack, ReceiveData);
  FIELD(build_exp, int32_t) = 0;
  FIELD(clan_tokens_sub, int64_t) = 0;
  FIELD(cms_id, int32_t) = 0;
  FIELD(done, bool) = false;
};
struct ClansBuildSpeedupPack : PaidPack {
  RECORD(ClansBuildSpeedupPack, PaidPack);
  FIELD(cms_id, int32_t) = 0;
  FIELD(build_exp, int32_t) = 0;
};
// The build that has ended last.
struct ClansBuildCheckPack : ReceiveData {
  RECORD(ClansBuildCheckPack, ReceiveData);
  FIELD(build_key, Text);
  FIELD(cms_id, int32_t) = 0;
  FIELD(finished, bool) = false;
};

struct ClansBuyTokensPost {
  RECORD(ClansBuyTokensPost);
  FIELD(key, Text);
};
struct ClansBuyTokensPack : PaidPack {
  RECORD(ClansBuyTokensPack, PaidPack);
  FIELD(cms_id, int32_t) = 0;
};
