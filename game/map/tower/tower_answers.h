// The requests of the tower: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/tower_data.h"

// What the coins on a step of the free line come to for this player.
struct AdeptPathCoins {
  RECORD(AdeptPathCoins);
  FIELD(level, int32_t) = 0;
  FIELD(coins, uint64_t) = 0;
};
struct TowerPack : ReceiveData {
  RECORD(TowerPack, ReceiveData);
  FIELD(tower_data, Ptr<TowerData>);
  FIELD(adept_path_coins, List<Ptr<AdeptPathCoins>>);

  uint64_t GetAdeptCoinsByLevel(int32_t level) const;      // 0 for a step that isn't listed
};

// `tower_id` names the amp for `lvl_all`, and is 0 for all other boards.
struct TowerTopPost {
  RECORD(TowerTopPost);
  FIELD(key, Text);
  FIELD(tower_id, int32_t) = 1;
};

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

  ::BonusesType BonusesType() const { return enumOf(tower_perk, ::BonusesType::none); }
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
struct TowerCollectAllPack : TowerCollectPathPack {
  RECORD(TowerCollectAllPack, TowerCollectPathPack);
};
struct TowerResetPathPack : ReceiveData {
  RECORD(TowerResetPathPack, ReceiveData);
  FIELD(done, bool) = false;
};
