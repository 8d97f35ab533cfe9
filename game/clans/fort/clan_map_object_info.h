// The crew's Sea Fort in the bay.
#pragma once
#include "game/map/places/map_object_info.h"

struct Clan;

// LATER: its level and what is being built.
class ClanMapObjectInfo : public MapObjectInfo {
 public:
  COMPONENT(ClanMapObjectInfo, MapObjectInfo);

  void InitClan(const Ptr<Clan>& /*clan*/) {}
};
