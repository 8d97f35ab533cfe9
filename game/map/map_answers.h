// The requests of the global map: the forms that are sent (…Post) and the server's answers (…Pack). The requests
// themselves are in map_server_data.h.
//
// A place that the player has won is called a mine here, because it produces coins.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/map_data.h"
#include "game/player/progress_data.h"

// The player's mines and the timed activities.
struct MapPack : ReceiveData {
  RECORD(MapPack, ReceiveData);
  FIELD(jewelry_box, JewelryBoxData);
  FIELD(gm_data, List<Ptr<GmDatum>>);                    // the mines
  FIELD(time_activities_new, List<Ptr<TimeActivity>>);
};

struct MapClaimResourcePost {
  RECORD(MapClaimResourcePost);
  FIELD(id, int32_t) = -1;                               // of the mine on the map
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

struct MapUpgradePost {
  RECORD(MapUpgradePost);
  FIELD(id, int32_t) = -1;                               // of the mine on the map
  FIELD(what, Text);                                     // "mine" (coins per second) or "capacity"
};

// The mine after the upgrade. The fields have the same meaning as in GmDatum.
struct MapUpgradePack : ReceiveData {
  RECORD(MapUpgradePack, ReceiveData);
  FIELD(coins, uint64_t) = 0;                            // the player's coins after paying
  FIELD(mine_upg_lvl, int32_t) = 0;
  FIELD(capacity_upg_lvl, int32_t) = 0;
  FIELD(amount, uint64_t) = 0;
  FIELD(capacity, uint64_t) = 0;
  FIELD(am_sec, double) = 0;                             // coins per second
  FIELD(upgrade_c_mine, uint64_t) = 0;                   // the prices of the next upgrades
  FIELD(upgrade_c_cap, uint64_t) = 0;
  FIELD(capacity_next, uint64_t) = 0;                    // the values after the next upgrades
  FIELD(am_sec_next, double) = 0;
};
