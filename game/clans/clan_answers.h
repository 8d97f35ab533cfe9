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

struct ClansBuyTokensPost {
  RECORD(ClansBuyTokensPost);
  FIELD(key, Text);
};
struct ClansBuyTokensPack : PaidPack {
  RECORD(ClansBuyTokensPack, PaidPack);
  FIELD(cms_id, int32_t) = 0;
};
