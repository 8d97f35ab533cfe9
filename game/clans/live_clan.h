// The data of the clan tab: the player's clan with its members and its chat. If the player has no clan, it
// contains the clans that he can join. The popup about another clan has its own LiveClan.
//
// The pages read the fields, and subscribe to the events. Only ClanController changes the data. First it stores
// an answer of the server:
//
//   data->TakeOwnClan(answer);           // the player's own clan, or
//   data->TakeClan(answer);              // any other clan
//
// Later, it reports all changes:
//
//   data->AddNewMessage(message);        // each new chat message
//   data->FromDeleteKick(id);            // what the player has done, after the server has accepted it
//
// For each action of the player there is such a function. Its name begins with From or SetFrom; there is no
// difference between the two. All these functions change the data and run the events, which update the screens.
#pragma once
#include "game/clans/clan_answers.h"

struct MainPack;
struct RoomInfo;

struct LiveClan {
  using Clans = List<Ptr<Clan>>;

  bool not_in_clan = false;
  Ptr<Clan> clan = make<Clan>();
  List<Ptr<ClanUser>> users;
  List<Ptr<ClanMessage>> messages;  // the newest first
  List<Ptr<DuelSeason>> duel_seasons;
  Clans clans_list;                 // clans that the player can join
  Clans requests;                   // clans that the player has asked to join
  Clans invitations;                // clans that have invited the player
  Clans kicks;                      // clans that have thrown the player out

  // Events that run when the data has changed.
  Action<> UpdateMessageAction;              // there are new messages
  Action<int> DeleteMessageAction;           // runs with the id of a message that the chat must remove or redraw
  Action<> EditAction;                       // the settings of the clan have changed
  Action<> RenameAction;                     // the clan has a new name
  Action<Ptr<ClanUser>> AddUserAction;       // runs with a new member
  Action<Ptr<ClanUser>> DeleteUserAction;    // runs with a member who has left
  Action<Clans, Clans, Clans> SearchAction;  // runs with the found clans, the invitations and the requests
  Action<int> JoinRequestAction;             // runs with the id of a clan that the player has asked to join
  Action<int> DeleteRequestAction;           // runs with the id of a clan that the player no longer wants to join
  Action<int> DeleteKickAction;              // runs with the id of a clan whose notice the player has deleted
  Action<int> RejectInviteAction;            // runs with the id of a clan whose invitation the player has rejected

  // Stores all data of the player's clan. When this is called again with newer data, the events keep their
  // handlers, so open screens needn't subscribe again.
  void TakeOwnClan(const ClansPack& answer);
  // Stores the data of a clan that the player only looks at: its members and its duels, but no chat.
  void TakeClan(const ClansPack& answer) { TakeClan(answer, /*isMy=*/false); }

  int GetCountUserRank(ClanRankType type) const;  // how many members have this rank
  Ptr<ClanUser> GetUserById(const Text& userId) const;
  Ptr<Clan> GetClanById(int clanId) const;        // looks only in clans_list

  // --- The chat (defined in chat/clan_news.cpp) ---

  // Adds a message to the chat, and updates the clan's data: for example, a new member is added. Returns false if
  // the data contained the change already. Never add messages in another way.
  bool AddNewMessage(const Ptr<ClanMessage>& message);
  Ptr<ClanMessage> GetFirstMessage() const;  // the oldest loaded message, which is the last of the list

  // The clan's data contains the changes of all messages up to this id. It can also contain those of newer ones.
  int AppliedUpToId() const { return _appliedUpToId; }
  // Call this after all messages up to `cmsId` have been added.
  void SetAppliedUpToId(int cmsId) { _appliedUpToId = std::max(_appliedUpToId, cmsId); }

  bool IsAllMessagesReceived() const { return _isAllMessagesReceived; }  // the server has no older messages
  // Call this after the server has sent its oldest messages.
  void SetAllMessagesReceived() { _isAllMessagesReceived = true; }

  // --- Actions of the player ---

  // Call these functions when the player has rejected or accepted `request`, the message of somebody who wants to
  // join the clan. Both remove the request from the chat. FromAccept() also adds the new member.
  void FromReject(const Ptr<ClanMessage>& request);
  void FromAccept(const Ptr<ClanMessage>& request);
  // Removes a request from the chat, for example because the other player has deleted it.
  void CloseRequest(const ClanMessage& request);

  // Updates the list of members when the player has changed the rank of a member.
  void FromChangeRank(const Text& userId, const ClansChangeRankPack& pack);
  // The list of members shows how many tokens each has brought to the clan. Raises the player's number by `count`.
  void SetFromBuyClanTokens(const MainPack& main, uint64_t count);

  // Call these functions when the player has changed the settings, the name or the emblem of the clan.
  void SetFromEdit(const Text& descr, int32_t minLevel, const Text& type);
  void SetFromChangeName(const Text& name);
  void SetFromSaveEmblem(const Text& emblem);

  // These functions update the lists of clans on the search page. Call them when the player has searched for clans,
  // has asked to join one, or has deleted a request, an invitation, or the notice that a clan has thrown him out.
  void SetFromSearch(const Clans& clans, const Clans& invited, const Clans& asked) {
    SearchAction(clans, invited, asked);
  }
  void FromJoinRequest(const ClansJoinPack& pack, const Ptr<Clan>& asked);
  void FromDeleteRequest(const Text& cmsId);
  void FromDeleteKick(const Text& cmsId);
  void FromRejectInvite(int clanId);

 private:
  void TakeClan(const ClansPack& answer, bool isMy);
  void TakeMessages(const List<Ptr<ClanMessage>>& latest);
  void KeepOlderMessages(const List<Ptr<ClanMessage>>& oldMessages, bool hadAllMessages);
  void FillInNamesAndRanks(ClanMessage& message) const { SetDataMessageFromUser(message); }
  void SetDataMessageFromUser(ClanMessage& message) const;
  void UpdateAuthorRank(ClanMessage& known, const ClanMessage& received);

  // --- Applying the change that a new message reports ---

  void ApplyMessage(const ClanMessage& message);
  void CloseAnsweredRequests(const Text& userId);
  ClanRankType LatestRank(const Text& userId, const ClanMessage& message) const;
  void UpdateMembers(const ClanMessage& message);
  void UpdateMember(const Text& userId, const ClanMessage& message);
  void ChangeRank(ClanUser& user, ClanRankType rank);
  void AddUser(const ClanMessage& author, ClanRankType rank);
  void DeleteUser(const Ptr<ClanUser>& user);
  void DemoteOwner();
  void ApplyBoughtTokens(const ClanMessage& message);
  void SubtractPrice(const RoomInfo& room);
  void SubtractUnpaidPrices();
  void ApplyBuildStart(const ClanMessage& message);
  bool HasBuildEnded(const ClanMessage& start, const RoomInfo& room) const;
  int32_t BuildSecondsLeft(const ClanMessage& start, const RoomInfo& room) const;
  void ApplyBuildSpeedup(const ClanMessage& message);
  void ApplyBuildEnd(const ClanMessage& message);

  int _appliedUpToId = 0;  // the clan's data contains the changes of all messages up to this id
  bool _isAllMessagesReceived = false;
  uint64_t _unpaidBuildTokens = 0;  // what builds have cost, but hasn't been subtracted from the clan's tokens yet
};
