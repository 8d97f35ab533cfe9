// The requests of the global map: what is sent and what the server answers.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/map_data.h"
#include "game/player/progress_data.h"

// Mines with what they hold now, and the activities.
struct MapPack : ReceiveData {
  RECORD(MapPack, ReceiveData);
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(gm_data, List<Ptr<GmDatum>>);
  FIELD(time_activities_new, List<Ptr<TimeActivity>>);
};

struct MapClaimResourcePost {
  RECORD(MapClaimResourcePost);
  FIELD(id, int32_t) = -1;
};
struct MapClaimResourcePack : ReceiveData {
  RECORD(MapClaimResourcePack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;
};
struct MapClaimAllPack : ReceiveData {
  RECORD(MapClaimAllPack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;
};
struct MapClaimRubyPack : ReceiveData {
  RECORD(MapClaimRubyPack, ReceiveData);
  FIELD(ruby_add, uint64_t) = 0;
};

// `what`: "mine" or "capacity".
struct MapUpgradePost {
  RECORD(MapUpgradePost);
  FIELD(id, int32_t) = -1;
  FIELD(what, Text);
};
struct MapUpgradePack : ReceiveData {
  RECORD(MapUpgradePack, ReceiveData);
  FIELD(coins, uint64_t) = 0;
  FIELD(mine_upg_lvl, int32_t) = 0;
  FIELD(capacity_upg_lvl, int32_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(capacity, uint64_t) = 0;
  FIELD(am_sec, double) = 0;
  FIELD(upgrade_c_mine, uint64_t) = 0;
  FIELD(upgrade_c_cap, uint64_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;
  FIELD(am_sec_next, double) = 0;
};
