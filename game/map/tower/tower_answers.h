// The requests of the tower: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"

struct TowerBoxOpenPost {
  RECORD(TowerBoxOpenPost);
  FIELD(method, Text);
};
// `tower_amp_lvl` comes only when the opening has finished a level of the stone.
struct TowerBoxOpenPack : ReceiveData {
  RECORD(TowerBoxOpenPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;
  FIELD(rb_spent, int32_t) = 0;
  FIELD(rb_stars, int32_t) = 0;
  FIELD(resources_cnt, int64_t) = -1;
  FIELD(tower_amp_progress, int32_t) = -1;
  FIELD(tower_amp_lvl, int32_t) = -1;
  FIELD(tower_amp_val, float) = -1;
  FIELD(prize_ret, List<Ptr<AwardItem>>);
};

struct TowerPerkUpgradePack : PaidPack {
  RECORD(TowerPerkUpgradePack, PaidPack);
  FIELD(tower_perk, Text);
  FIELD(tower_perk_lvl, int32_t) = 0;
};

struct TowerBuyKeyPost {
  RECORD(TowerBuyKeyPost);
  FIELD(currency, Text);
};
struct TowerBuyKeyPack : PaidPack {
  RECORD(TowerBuyKeyPack, PaidPack);
  FIELD(keys_add, uint64_t) = 0;
  FIELD(keys_free_cnt, int32_t) = 0;
};

struct TowerSetSundayPost {
  RECORD(TowerSetSundayPost);
  FIELD(tower_id, int32_t) = -1;
};
struct TowerSetSundayPack : ReceiveData {
  RECORD(TowerSetSundayPack, ReceiveData);
  FIELD(done, bool) = false;
};

// `master`: 0 the adept row, 1 the master row.
struct TowerCollectPathPost {
  RECORD(TowerCollectPathPost);
  FIELD(master, int32_t) = 0;
  FIELD(level, int32_t) = 0;
};
struct TowerCollectPathPack : ReceiveData {
  RECORD(TowerCollectPathPack, ReceiveData);
  FIELD(prize_ret, List<Ptr<AwardItem>>);
  FIELD(path_exp, int32_t) = -1;
};
struct TowerCollectAllPack : ReceiveData {
  RECORD(TowerCollectAllPack, ReceiveData);
  FIELD(prize_ret, List<Ptr<AwardItem>>);
  FIELD(path_exp, int32_t) = -1;
};
struct TowerResetPathPack : ReceiveData {
  RECORD(TowerResetPathPack, ReceiveData);
  FIELD(done, bool) = false;
};
