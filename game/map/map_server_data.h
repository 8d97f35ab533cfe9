// The requests of the global map.
#pragma once
#include "game/map/map_answers.h"
#include "game/net/server_data.h"

// The mines with what they hold now, and the timed activities.
class MapServerData : public Query<MapServerData, MapPack> {
 public:
  static inline bool NeedUpdate = true;          // what the player's state holds of the map is old

  Text Url() const override { return "/globalmap"; }
  void PostReceive(MapPack& answer) override {
    InitMapRecords(answer.gm_data, answer.time_activities_new);
    NeedUpdate = false;
  }
};

class MapClaimResourceSendServerData
    : public Mutation<MapClaimResourceSendServerData, MapClaimResourcePack, MapClaimResourcePost> {
 public:
  Text Url() const override { return "/globalmap/claim_base_coins"; }
};

class MapClaimAllServerData : public Mutation<MapClaimAllServerData, MapClaimAllPack> {
 public:
  Text Url() const override { return "/globalmap/claim_all_base_coins"; }
};

class MapClaimRubyServerData : public Mutation<MapClaimRubyServerData, MapClaimRubyPack> {
 public:
  Text Url() const override { return "/globalmap/claim_mine_ruby"; }
};

class MapUpgradeSendServerData : public Mutation<MapUpgradeSendServerData, MapUpgradePack, MapUpgradePost> {
 public:
  Text Url() const override { return "/globalmap/upgrade_base"; }
};
