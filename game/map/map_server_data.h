// The requests of the global map. Each returns the server's answer, or null if the request has failed. If a request
// needs data, pass them to Request():
//
//   auto answer = co_await MapClaimAllServerData::Request();
//   auto coins = co_await MapClaimResourceSendServerData::Request(form);  // `form` is a Ptr<MapClaimResourcePost>
#pragma once
#include "game/map/map_answers.h"
#include "game/net/server_data.h"

// Fetches the player's mines and the timed activities.
class MapServerData : public Query<MapServerData, MapPack> {
 public:
  static inline bool NeedUpdate = true;  // the map must be fetched again; MainController sets and reads this flag

  Text Url() const override { return "/globalmap"; }
  void PostReceive(MapPack& answer) override {
    InitMapRecords(answer.gm_data, answer.time_activities_new);
    NeedUpdate = false;
  }
};

// Collects the coins of one place.
class MapClaimResourceSendServerData
    : public Mutation<MapClaimResourceSendServerData, MapClaimResourcePack, MapClaimResourcePost> {
 public:
  Text Url() const override { return "/globalmap/claim_base_coins"; }
};

// Collects the coins of all places.
class MapClaimAllServerData : public Mutation<MapClaimAllServerData, MapClaimAllPack> {
 public:
  Text Url() const override { return "/globalmap/claim_all_base_coins"; }
};

// Collects the rubies of the ruby mine.
class MapClaimRubyServerData : public Mutation<MapClaimRubyServerData, MapClaimRubyPack> {
 public:
  Text Url() const override { return "/globalmap/claim_mine_ruby"; }
};

// Buys an upgrade for a place that produces coins.
class MapUpgradeSendServerData : public Mutation<MapUpgradeSendServerData, MapUpgradePack, MapUpgradePost> {
 public:
  Text Url() const override { return "/globalmap/upgrade_base"; }
};
