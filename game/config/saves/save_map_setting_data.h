// The local save "save_map": where on the map the player has already seen timed activities.
#pragma once
#include "game/config/setting_data.h"

// A cell of the map's hex grid.
struct MapCell {
  RECORD(MapCell);
  FIELD(x, int) = 0;
  FIELD(y, int) = 0;
  FIELD(z, int) = 0;
  bool operator==(const MapCell&) const = default;
};

struct MapTimeObject {
  RECORD(MapTimeObject);
  FIELD(id, Text);                         // the activity's unique id
  FIELD(pos, MapCell);
  FIELD(gid, int) = 0;                     // the base that a takeover activity occupies
};

struct SaveMapSettingData : SettingData<SaveMapSettingData> {
  RECORD(SaveMapSettingData);
  FIELD(timeObjects, List<Ptr<MapTimeObject>>);
  FIELD(alienBase, Ptr<MapTimeObject>);

  Text FileName() const override { return "save_map"; }

  void Add(const Text& id, MapCell pos);                   // once for each activity; writes nothing
  Ptr<MapTimeObject> Get(std::string_view id) const;
  void Clear(const List<Text>& liveIds);                   // keeps only these activities; writes nothing
  void ClearAll();
  void AddAlienBase(const Text& id, int gid);              // writes nothing
  void ClearAlienBase();
};
