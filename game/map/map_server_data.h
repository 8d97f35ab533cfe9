// "/globalmap": the mines with what they hold now, and the timed activities.
#pragma once
#include "game/map/map_answers.h"
#include "game/net/server_data.h"

class MapServerData : public ServerData<MapServerData, MapPack> {
 public:
  static inline bool NeedUpdate = true;          // what the player's state holds of the map is old

  Text Url() const override { return "/globalmap"; }
  void PostReceive(MapPack&) override { NeedUpdate = false; }
};
