// The records that the requests about clans send and receive. For each request in clan_requests.h, `…Post` is
// what the client sends, and `…Pack` is what the server answers.
//
// Many answers contain `cms_id`. This is the id of the chat message that tells the clan about the action.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/clan.h"
#include "game/player/competition_data.h"

// The data of the clan tab: the player's clan with its members and its chat. If the player has no clan, `clan` is
// empty, and the lists of other clans are filled.
struct ClansPack : ReceiveData {
  RECORD(ClansPack, ReceiveData);
  FIELD(id, int32_t) = 0;
  FIELD(priv_lvl, int32_t) = 0;             // the player's rank, a ClanRankType
  FIELD(clan, Ptr<Clan>) = make<Clan>();
  FIELD(users, List<Ptr<ClanUser>>);
  FIELD(messages, List<Ptr<ClanMessage>>);  // the newest first
  FIELD(not_in_clan, bool) = false;
  FIELD(clans_list, List<Ptr<Clan>>);       // clans that the player can join
  FIELD(no_join, bool) = false;             // the client doesn't use this field
  FIELD(requests, List<Ptr<Clan>>);         // clans that the player has asked to join
  FIELD(invitations, List<Ptr<Clan>>);      // clans that have invited the player
  FIELD(kicks, List<Ptr<Clan>>);            // clans that have thrown the player out
  FIELD(duel_seasons, List<Ptr<DuelSeason>>);
  FIELD(duel, Ptr<DuelData>) = make<DuelData>();

  void Init() {
    if (!clan) clan = make<Clan>();
  }
};

struct ClansGetClanPost {
  RECORD(ClansGetClanPost);
  FIELD(id, Text);
};

struct ClansSearchPost {
  RECORD(ClansSearchPost);
  FIELD(search, Text);           // a part of the clan's name, or the id that players see
  FIELD(can_join, int32_t) = 0;  // 1: find only clans that the player can join; 0: find all clans
};
struct ClansSearchPack : ReceiveData {
  RECORD(ClansSearchPack, ReceiveData);
  FIELD(clans_list, List<Ptr<Clan>>);
};

struct ClansJoinPost {
  RECORD(ClansJoinPost);
  FIELD(id, int32_t) = -1;
};
// The answer to a player who wants to join a clan. If `done` (a field of DonePack) is true, he is a member now.
struct ClansJoinPack : DonePack {
  RECORD(ClansJoinPack, DonePack);
  FIELD(cms_id, int32_t) = 0;
  FIELD(request, bool) = false;  // the clan chooses its members, so the player must wait for its decision
};

struct ClansLeavePack : ReceiveData {
  RECORD(ClansLeavePack, ReceiveData);
  FIELD(destroy, bool) = false;  // the player was the last member, so the clan no longer exists
  FIELD(leave, bool) = false;
};

struct ClansInvitePost {
  RECORD(ClansInvitePost);
  FIELD(prf_id, Text);  // the player who is invited
};

ENUM(ClanActionType, accept, reject);
// The player accepts or rejects the invitation of a clan.
struct ClansInviteActionPost {
  RECORD(ClansInviteActionPost);
  FIELD(id, int32_t) = -1;  // the id of the clan
  FIELD(action, ClanActionType) = ClanActionType::accept;
};
// The player accepts or rejects somebody who has asked to join the player's clan.
struct ClansReqActionPost {
  RECORD(ClansReqActionPost);
  FIELD(cms_id, int32_t) = -1;  // the id of the chat message that contains the request
  FIELD(action, ClanActionType) = ClanActionType::accept;
};
// The answer to a ClansInviteActionPost or a ClansReqActionPost. `accept` or `reject` is true if the server has
// done what the player wants.
struct ClansActionPack : ReceiveData {
  RECORD(ClansActionPack, ReceiveData);
  FIELD(reject, bool) = false;
  FIELD(accept, bool) = false;
  FIELD(in_clan, bool) = false;  // not accepted, because the player who asked to join is in another clan now
};

// Deletes the player's own request to join a clan, or the notice that a clan has thrown him out.
struct ClansDeletePost {
  RECORD(ClansDeletePost);
  FIELD(cms_id, Text);  // the id of the request or the notice
};

struct ClansEditPost {
  RECORD(ClansEditPost);
  FIELD(descr, Text);
  FIELD(min_level, int32_t) = -1;
  FIELD(type_, Text);  // the name of a ClanType
};
struct ClansChangeNamePost {
  RECORD(ClansChangeNamePost);
  FIELD(name, Text);
};
struct ClansSaveEmblemPost {
  RECORD(ClansSaveEmblemPost);
  FIELD(emblem, Text);  // see Emblem::SetData
};

// Asks for at most ten messages of the chat.
struct ClansOffsetMessagePost {
  RECORD(ClansOffsetMessagePost);
  FIELD(offset, int32_t) = 0;  // the id of a message
  FIELD(new_, int32_t) = 0;    // 1: the newest messages after `offset`; 0: the messages just before `offset`
};
struct ClansMessageByIdPost {
  RECORD(ClansMessageByIdPost);
  FIELD(ids, int32_t) = 0;  // the id of one message
};
struct ClansMessagesPack : ReceiveData {
  static constexpr size_t pageSize = 10;    // if the server sends fewer messages, there are no older ones
  RECORD(ClansMessagesPack, ReceiveData);
  FIELD(messages, List<Ptr<ClanMessage>>);  // the newest first
};

struct ClansSendMessagePost {
  RECORD(ClansSendMessagePost);
  FIELD(text, Text);
};
struct ClansSendMessagePack : ReceiveData {
  RECORD(ClansSendMessagePack, ReceiveData);
  FIELD(cms_id, int32_t) = -1;  // the id of the sent message; -1 if the server has refused it
};

struct ClansCreatePost {
  RECORD(ClansCreatePost);
  FIELD(name, Text);
  FIELD(descr, Text);
  FIELD(min_level, int32_t) = -1;
  FIELD(type_, Text);  // the name of a ClanType
};
struct ClansCreatePack : PaidPack {
  RECORD(ClansCreatePack, PaidPack);
  FIELD(id, int32_t) = -1;  // the id of the new clan; -1 if the server has refused it
};

struct ClansChangeRankPost {
  RECORD(ClansChangeRankPost);
  FIELD(prf_id, Text);
  FIELD(direction, Text);  // "up" or "down"
};
struct ClansChangeRankPack : ReceiveData {
  RECORD(ClansChangeRankPack, ReceiveData);
  FIELD(priv_lvl, int32_t) = 0;                // the new rank, a ClanRankType
  FIELD(cms_id, int32_t) = 0;
  FIELD(kick, bool) = false;                   // the member had the lowest rank, and has been thrown out
  FIELD(clan_superusers_limit, bool) = false;  // refused: the clan has as many supervisors as it may have
};

struct ClansBuildStartPost {
  RECORD(ClansBuildStartPost);
  FIELD(key, Text);  // a room with its new level: "lab_2"
};
struct ClansBuildStartPack : ReceiveData {
  RECORD(ClansBuildStartPack, ReceiveData);
  FIELD(build_exp, int32_t) = 0;        // seconds until the room is built
  FIELD(clan_tokens_sub, int64_t) = 0;  // the price that the clan has paid
  FIELD(cms_id, int32_t) = 0;
  FIELD(done, bool) = false;
};
struct ClansBuildSpeedupPack : PaidPack {
  RECORD(ClansBuildSpeedupPack, PaidPack);
  FIELD(cms_id, int32_t) = 0;
  FIELD(build_exp, int32_t) = 0;  // seconds until the room is built
};
// Tells which room the clan has finished last.
struct ClansBuildCheckPack : ReceiveData {
  RECORD(ClansBuildCheckPack, ReceiveData);
  FIELD(build_key, Text);  // the room with its level: "lab_2"
  FIELD(cms_id, int32_t) = 0;
  FIELD(finished, bool) = false;
};

struct ClansBuyTokensPost {
  RECORD(ClansBuyTokensPost);
  FIELD(key, Text);  // the key of a TokenPrice, which is a bundle of tokens in the settings
};
struct ClansBuyTokensPack : PaidPack {
  RECORD(ClansBuyTokensPack, PaidPack);
  FIELD(cms_id, int32_t) = 0;
};
