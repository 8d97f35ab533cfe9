// The requests of the global map. Each returns the server's answer, or null if the request has failed:
//
//   auto answer = co_await MapClaimAllServerData::Request();
#pragma once
#include "game/map/map_answers.h"
#include "game/net/server_data.h"

// Fetches the player's mines and the timed activities.
class MapServerData : public Query<MapServerData, MapPack> {
 public:
  static inline bool NeedUpdate = true;          // true while the map in the player's state is out of date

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
