// The data of the requests in tower_requests.h: what the client sends (…Post), and what the server answers (…Pack).
//
// The server leaves out numbers that haven't changed. Then the field keeps its default, which is -1 for
// most numbers.
//
// An "amp" (amplifier) adds damage to the figures of one element. Stones raise its level. A TowerType stands for
// both an amp and its stones.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/tower_data.h"

// How many coins this player gets for one step of the tower path.
struct AdeptPathCoins {
  RECORD(AdeptPathCoins);
  FIELD(level, int32_t) = 0;               // the number of the step
  FIELD(coins, uint64_t) = 0;
};
struct TowerPack : ReceiveData {
  RECORD(TowerPack, ReceiveData);
  FIELD(tower_data, Ptr<TowerData>);
  FIELD(adept_path_coins, List<Ptr<AdeptPathCoins>>);

  uint64_t GetAdeptCoinsByLevel(int32_t level) const;      // returns 0 if the step isn't listed
};

// Asks for a leaderboard.
struct TowerTopPost {
  RECORD(TowerTopPost);
  FIELD(key, Text);                        // a TopType name
  FIELD(tower_id, int32_t) = 1;            // a TowerType; the server reads it only for the key "lvl_all"
};

// Opens a box after a victory.
struct TowerBoxOpenPost {
  RECORD(TowerBoxOpenPost);
  FIELD(method, Text);                     // a ChestOpenType name
};
struct TowerBoxOpenPack : ReceiveData {
  RECORD(TowerBoxOpenPack, ReceiveData);
  FIELD(ruby, int64_t) = -1;                // the player's rubies after paying
  // The client ignores these three fields.
  FIELD(rb_spent, int32_t) = 0;
  FIELD(rb_stars, int32_t) = 0;
  FIELD(resources_cnt, int64_t) = -1;

  FIELD(tower_amp_progress, int32_t) = -1;  // the stones that count for the amp's next level
  FIELD(tower_amp_lvl, int32_t) = -1;       // the amp's new level; only sent if the stones have completed one
  FIELD(tower_amp_val, float) = -1;         // the additional damage by the amp, in per cent
  FIELD(prize_ret, List<Ptr<AwardItem>>);   // what was in the box
};

// The upgrade of the perk that the player has just found in a box.
struct TowerPerkUpgradePack : PaidPack {
  RECORD(TowerPerkUpgradePack, PaidPack);
  FIELD(tower_perk, Text);                 // a BonusesType name
  FIELD(tower_perk_lvl, int32_t) = 0;

  ::BonusesType BonusesType() const { return enumOf(tower_perk, ::BonusesType::none); }
};

struct TowerBuyKeyPost {
  RECORD(TowerBuyKeyPost);
  FIELD(currency, Text);                   // a ChestOpenType name: "free" or "ruby"
};
struct TowerBuyKeyPack : PaidPack {
  RECORD(TowerBuyKeyPack, PaidPack);
  FIELD(keys_add, uint64_t) = 0;
  FIELD(keys_free_cnt, int32_t) = 0;       // how often the player has taken free keys today
};

// Chooses the amp for Sunday. On all other days, the amp is fixed.
struct TowerSetSundayPost {
  RECORD(TowerSetSundayPost);
  FIELD(tower_id, int32_t) = -1;  // the TowerType of the amp
};
struct TowerSetSundayPack : ReceiveData {
  RECORD(TowerSetSundayPack, ReceiveData);
  FIELD(done, bool) = false;
};

// Collects a reward of the tower path, which has two rewards for each step.
struct TowerCollectPathPost {
  RECORD(TowerCollectPathPost);
  FIELD(master, int32_t) = 0;              // 0 for the reward for all players, 1 for the one of the master path
  FIELD(level, int32_t) = 0;               // the number of the step
};
struct TowerCollectPathPack : ReceiveData {
  RECORD(TowerCollectPathPack, ReceiveData);
  FIELD(prize_ret, List<Ptr<AwardItem>>);
  FIELD(path_exp, int32_t) = -1;           // seconds until the tower path starts again at its first step
};
struct TowerCollectAllPack : TowerCollectPathPack {
  RECORD(TowerCollectAllPack, TowerCollectPathPack);
};
struct TowerResetPathPack : ReceiveData {
  RECORD(TowerResetPathPack, ReceiveData);
  FIELD(done, bool) = false;
};
