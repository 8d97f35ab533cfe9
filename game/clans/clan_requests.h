// The clans' requests to the game server. The records that they send (`…Post`) and receive (`…Pack`) are in
// clan_answers.h.
//
//   auto clan = co_await ClansServerData::Request();                      // a request that sends no record
//   auto answer = co_await AskClans<ClansJoinServerData>({.id = id});     // sends a ClansJoinPost
//   if (!answer) co_return;                                               // the request has failed
//
// game/net/server_data.h explains the base classes Query, Attempt and Mutation.
#pragma once
#include "game/clans/clan_answers.h"
#include "game/net/server_data.h"

// Sends `post` to the server and returns the answer. The screen is locked meanwhile, unless `isSilent` is true.
template <class Request>
Task<Ptr<typename Request::Pack>> AskClans(typename Request::Post post, bool isSilent = false) {
  return Request::Request(make<typename Request::Post>(std::move(post)), isSilent);
}

// Loads all data of the clan tab.
class ClansServerData : public Query<ClansServerData, ClansPack> {
 public:
  Text Url() const override { return "/clans"; }
  void PostReceive(ClansPack& pack) override { pack.Init(); }
};

// Loads any clan, with its members.
class ClansGetClanServerData : public Query<ClansGetClanServerData, ClansPack, ClansGetClanPost> {
 public:
  Text Url() const override { return "/clans/get_clan"; }
  void PostReceive(ClansPack& pack) override { pack.Init(); }
};

class ClansCreateServerData : public Attempt<ClansCreateServerData, ClansCreatePack, ClansCreatePost> {
 public:
  Text Url() const override { return "/clans/create"; }
};

class ClansEditServerData : public Attempt<ClansEditServerData, DonePack, ClansEditPost> {
 public:
  Text Url() const override { return "/clans/edit"; }
};

class ClansChangeNameServerData : public Attempt<ClansChangeNameServerData, DonePack, ClansChangeNamePost> {
 public:
  Text Url() const override { return "/clans/change_name"; }
};

class ClansSaveEmblemServerData : public Attempt<ClansSaveEmblemServerData, DonePack, ClansSaveEmblemPost> {
 public:
  Text Url() const override { return "/clans/emblem_save"; }
};

class ClansSearchServerData : public Query<ClansSearchServerData, ClansSearchPack, ClansSearchPost> {
 public:
  Text Url() const override { return "/clans/search"; }
  void PostReceive(ClansSearchPack& pack) override {
    for (const auto& clan : pack.clans_list) clan->Init(/*isMy=*/false);
  }
};

class ClansJoinServerData : public Attempt<ClansJoinServerData, ClansJoinPack, ClansJoinPost> {
 public:
  Text Url() const override { return "/clans/join"; }
};

class ClansLeaveServerData : public Attempt<ClansLeaveServerData, ClansLeavePack> {
 public:
  Text Url() const override { return "/clans/leave"; }
};

class ClansInviteServerData : public Attempt<ClansInviteServerData, DonePack, ClansInvitePost> {
 public:
  Text Url() const override { return "/clans/invite"; }
};

// Accepts or rejects the invitation of a clan.
class ClansInviteActionServerData
    : public Attempt<ClansInviteActionServerData, ClansActionPack, ClansInviteActionPost> {
 public:
  Text Url() const override { return "/clans/inv_act"; }
};

// Accepts or rejects a player who has asked to join the clan.
class ClansReqActionServerData : public Attempt<ClansReqActionServerData, ClansActionPack, ClansReqActionPost> {
 public:
  Text Url() const override { return "/clans/req_act"; }
};

// Deletes the player's own request to join a clan.
class ClansDeleteReqServerData : public Attempt<ClansDeleteReqServerData, DonePack, ClansDeletePost> {
 public:
  Text Url() const override { return "/clans/delete_req"; }
};

// Deletes the notice that a clan has thrown the player out.
class ClansDeleteKickServerData : public Attempt<ClansDeleteKickServerData, DonePack, ClansDeletePost> {
 public:
  Text Url() const override { return "/clans/delete_kick"; }
};

class ClansChangeRankServerData : public Attempt<ClansChangeRankServerData, ClansChangeRankPack, ClansChangeRankPost> {
 public:
  Text Url() const override { return "/clans/user_priv"; }
  // If the server refuses a request, the caller usually gets null. But if the clan can't have more supervisors, he
  // gets an answer in which `clan_superusers_limit` is true, so that he can tell the player the reason.
  Task<Reaction> ErrorHandle(ErrorState errorState, Text json, int tries) override {
    if (errorState != ErrorState::clan_superusers_limit)
      return ServerRequest::ErrorHandle(errorState, std::move(json), tries);

    auto refusal = make<ClansChangeRankPack>();
    refusal->clan_superusers_limit = true;
    return ready(Reaction{refusal});
  }
};

class ClansBuyTokensServerData : public Mutation<ClansBuyTokensServerData, ClansBuyTokensPack, ClansBuyTokensPost> {
 public:
  Text Url() const override { return "/clans/buy_tokens_new"; }
};

class ClansBuildStartServerData : public Mutation<ClansBuildStartServerData, ClansBuildStartPack, ClansBuildStartPost> {
 public:
  Text Url() const override { return "/clans/build_start"; }
};

class ClansBuildSpeedupServerData : public Mutation<ClansBuildSpeedupServerData, ClansBuildSpeedupPack> {
 public:
  Text Url() const override { return "/clans/build_speedup"; }
};

// Asks which room the clan has finished last.
class ClansBuildCheckServerData : public Query<ClansBuildCheckServerData, ClansBuildCheckPack> {
 public:
  Text Url() const override { return "/clans/build_check"; }
};

// Loads some messages of the chat, before or after a given message.
class ClansOffsetMessageServerData
    : public Query<ClansOffsetMessageServerData, ClansMessagesPack, ClansOffsetMessagePost> {
 public:
  Text Url() const override { return "/clans/msg_offset"; }
};

class ClansMessageByIdServerData : public Query<ClansMessageByIdServerData, ClansMessagesPack, ClansMessageByIdPost> {
 public:
  Text Url() const override { return "/clans/msg_by_id"; }
};

class ClansSendMessageServerData
    : public Attempt<ClansSendMessageServerData, ClansSendMessagePack, ClansSendMessagePost> {
 public:
  Text Url() const override { return "/clans/send_msg"; }
};
