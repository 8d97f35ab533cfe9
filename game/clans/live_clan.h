// A clan as it lives: with its members and its chat; or, for a player who has none, the clans that he may join. It
// takes in what the server answers, and follows what the chat tells and what the player does.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;

struct LiveClan {
  using Clans = List<Ptr<Clan>>;

  bool not_in_clan = false;
  Ptr<Clan> clan = make<Clan>();
  List<Ptr<ClanUser>> users;
  List<Ptr<ClanMessage>> messages;                         // the newest first
  List<Ptr<DuelSeason>> duel_seasons;
  Clans clans_list, requests, invitations, kicks;

  Action<> UpdateMessageAction, EditAction;
  Action<int> DeleteMessageAction;                         // (the message's id)
  Action<int> DeleteRequestAction, DeleteKickAction, JoinRequestAction, RejectInviteAction;      // (the clan's id)
  Action<Ptr<ClanUser>> AddUserAction, DeleteUserAction;
  Action<Clans, Clans, Clans> SearchAction;                // (found, invitations, requests)

  // Of the same clan also again, under the player's hands: whoever shows it goes on.
  void Take(const ClansPack& answer);
  void TakeOther(const ClansPack& answer);                 // one that is only looked at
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
  void SetFromSearch(const Clans& clans, const Clans& invited, const Clans& asked) {
    SearchAction(clans, invited, asked);
  }
  void FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked);
  void FromDeleteRequest(const Text& cmsId);
  void FromDeleteKick(const Text& cmsId);
  void FromRejectInvite(int clanId);

 private:
  void TakeMessages(const List<Ptr<ClanMessage>>& latest);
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
