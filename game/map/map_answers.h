// The data of the requests in map_server_data.h. The client sends a record …Post, and the server answers with a
// record …Pack.
//
// A "mine" is a place on the global map that the player has won. It produces coins.
#pragma once
#include "game/net/receive_data.h"
#include "game/player/map_data.h"
#include "game/player/progress_data.h"

// The places that the player has won (his "mines"), and the timed activities.
struct MapPack : ReceiveData {
  RECORD(MapPack, ReceiveData);
  FIELD(jewelry_box, JewelryBoxData);                    // for the jeweller, one of the activities on the map
  FIELD(gm_data, List<Ptr<GmDatum>>);                    // the mines
  FIELD(time_activities_new, List<Ptr<TimeActivity>>);
};

struct MapClaimResourcePost {
  RECORD(MapClaimResourcePost);
  FIELD(id, int32_t) = -1;                               // of the mine on the map
};
struct MapClaimResourcePack : ReceiveData {
  RECORD(MapClaimResourcePack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;  // the coins that the player has claimed
};
struct MapClaimAllPack : ReceiveData {
  RECORD(MapClaimAllPack, ReceiveData);
  FIELD(coins_add, uint64_t) = 0;  // the coins that the player has claimed
};
struct MapClaimRubyPack : ReceiveData {
  RECORD(MapClaimRubyPack, ReceiveData);
  FIELD(ruby_add, uint64_t) = 0;  // the rubies that the player has claimed
};

struct MapUpgradePost {
  RECORD(MapUpgradePost);
  FIELD(id, int32_t) = -1;                               // of the mine on the map
  FIELD(what, Text);                                     // "mine" (coins per second) or "capacity"
};

// A mine after its upgrade. Apart from `coins`, the fields are the same as in GmDatum, the record of a mine.
struct MapUpgradePack : ReceiveData {
  RECORD(MapUpgradePack, ReceiveData);
  FIELD(coins, uint64_t) = 0;                            // the player's coins after paying
  FIELD(mine_upg_lvl, int32_t) = 0;                      // how often the speed was upgraded
  FIELD(capacity_upg_lvl, int32_t) = 0;                  // how often the capacity was upgraded
  FIELD(amount, uint64_t) = 0;                           // the coins that are in the mine now
  FIELD(capacity, uint64_t) = 0;
  FIELD(am_sec, double) = 0;                             // the speed: coins per second
  FIELD(upgrade_c_mine, uint64_t) = 0;                   // the price of the next upgrade of the speed
  FIELD(upgrade_c_cap, uint64_t) = 0;                    // the price of the next upgrade of the capacity
  FIELD(capacity_next, uint64_t) = 0;                    // the capacity after its next upgrade
  FIELD(am_sec_next, double) = 0;                        // the speed after its next upgrade
};
