// The clan's fort on the map: an empty rock or the fort with its level, and the countdown of the current build.
#pragma once
#include "game/map/places/map_object_info.h"

struct Clan;

class ClanMapObjectInfo : public MapObjectInfo {
 public:
  COMPONENT(ClanMapObjectInfo, MapObjectInfo);

  void InitClan(const Ptr<Clan>& clan);

 private:
  REQUIRED_FIELD(_uncompleteObjecthSwitch, Ref<SceneObject>);  // the empty rock
  REQUIRED_FIELD(_completeObjecthSwitch, Ref<SceneObject>);    // the fort
  REQUIRED_FIELD(_levelSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_levelText, Ref<Label>);
  REQUIRED_FIELD(_buildBlockSwitch, Ref<SceneObject>);
  REQUIRED_FIELD(_buildEffecSwitch, Ref<SceneObject>);     // shown while a new room is being built
  REQUIRED_FIELD(_upgradeEffectSwitch, Ref<SceneObject>);  // shown while a room gets a higher level
};
