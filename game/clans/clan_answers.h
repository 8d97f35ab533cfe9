// The clans' requests: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/clan.h"
#include "game/player/competition_data.h"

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

  void Init() {
    if (!clan) clan = make<Clan>();
  }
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
