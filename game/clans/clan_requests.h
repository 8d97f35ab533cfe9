// The clans' requests to the game server. The records that they send and receive are in clan_answers.h.
#pragma once
#include "game/clans/clan_answers.h"
#include "game/net/server_data.h"

// Sends a request with its form:
//
//   auto answer = co_await AskClans<ClansJoinServerData>({.id = id});
template <class Request>
Task<Ptr<typename Request::Pack>> AskClans(typename Request::Post form, bool isSilent = false) {
  return Request::Request(make<typename Request::Post>(std::move(form)), isSilent);
}

class ClansServerData : public Query<ClansServerData, ClansPack> {
 public:
  Text Url() const override { return "/clans"; }
  void PostReceive(ClansPack& pack) override { pack.Init(); }
};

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

class ClansInviteActionServerData
    : public Attempt<ClansInviteActionServerData, ClansActionPack, ClansInviteActionPost> {
 public:
  Text Url() const override { return "/clans/inv_act"; }
};

class ClansReqActionServerData : public Attempt<ClansReqActionServerData, ClansActionPack, ClansReqActionPost> {
 public:
  Text Url() const override { return "/clans/req_act"; }
};

class ClansDeleteReqServerData : public Attempt<ClansDeleteReqServerData, DonePack, ClansDeletePost> {
 public:
  Text Url() const override { return "/clans/delete_req"; }
};

class ClansDeleteKickServerData : public Attempt<ClansDeleteKickServerData, DonePack, ClansDeletePost> {
 public:
  Text Url() const override { return "/clans/delete_kick"; }
};

class ClansChangeRankServerData : public Attempt<ClansChangeRankServerData, ClansChangeRankPack, ClansChangeRankPost> {
 public:
  Text Url() const override { return "/clans/user_priv"; }
  // A refused request usually returns null. But if the clan can't have more supervisors, the caller gets an
  // answer with `clan_superusers_limit`, so that it can tell the player the reason.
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

class ClansBuildCheckServerData : public Query<ClansBuildCheckServerData, ClansBuildCheckPack> {
 public:
  Text Url() const override { return "/clans/build_check"; }
};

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
