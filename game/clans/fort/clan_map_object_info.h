// The clan's Sea Fort in the map: a bare rock or a fort with its level, and the countdown of what is being built.
#pragma once
#include "game/map/places/map_object_info.h"

struct Clan;

class ClanMapObjectInfo : public MapObjectInfo {
 public:
  COMPONENT(ClanMapObjectInfo, MapObjectInfo);

  void InitClan(const Ptr<Clan>& clan);

 private:
  REQUIRED_FIELD(_uncompleteObjecthSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_completeObjecthSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_levelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_buildBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_buildEffecSwitch, Ref<SceneObject>);     // a new building
  REQUIRED_FIELD(_upgradeEffectSwitch, Ref<SceneObject>);  // a higher level of one
};
