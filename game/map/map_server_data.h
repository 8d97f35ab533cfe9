// The requests of the global map.
#pragma once
#include "game/map/map_answers.h"
#include "game/net/server_data.h"

// The mines with what they hold now, and the timed activities.
class MapServerData : public ServerData<MapServerData, MapPack> {
 public:
  static inline bool NeedUpdate = true;          // what the player's state holds of the map is old

  Text Url() const override { return "/globalmap"; }
  void PostReceive(MapPack& answer) override {
    InitMapRecords(answer.gm_data, answer.time_activities_new);
    NeedUpdate = false;
  }

 private:
  bool OnlyAsks() const override { return true; }
};

class MapClaimResourceSendServerData : public SendServerData<MapClaimResourceSendServerData, MapClaimResourcePack, MapClaimResourcePost> {
 public:
  Text Url() const override { return "/globalmap/claim_base_coins"; }
};

class MapClaimAllServerData : public ServerData<MapClaimAllServerData, MapClaimAllPack> {
 public:
  Text Url() const override { return "/globalmap/claim_all_base_coins"; }
};

class MapClaimRubyServerData : public ServerData<MapClaimRubyServerData, MapClaimRubyPack> {
 public:
  Text Url() const override { return "/globalmap/claim_mine_ruby"; }
};

class MapUpgradeSendServerData : public SendServerData<MapUpgradeSendServerData, MapUpgradePack, MapUpgradePost> {
 public:
  Text Url() const override { return "/globalmap/upgrade_base"; }
};
