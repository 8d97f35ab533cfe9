// The local save "save_map" with the places of activities on the map. When an activity appears, the game chooses
// a random place for it. The place is saved, so that the activity is at the same place after a restart.
//
//   AppSettings::MapSave()->Add(activity->uniq_id, cell);
//   AppSettings::MapSave()->SaveToFile();
#pragma once
#include "game/config/setting_data.h"

// A cell of the map's hexagonal grid.
struct MapCell {
  RECORD(MapCell);
  FIELD(x, int) = 0;
  FIELD(y, int) = 0;
  FIELD(z, int) = 0;
  bool operator==(const MapCell&) const = default;
};

// The cell of the map on which an activity, such as a gold mine, has appeared.
struct MapTimeObject {
  RECORD(MapTimeObject);
  FIELD(id, Text);                        // the id of the activity, TimeActivity::uniq_id
  FIELD(pos, MapCell);
  FIELD(gid, int) = 0;                    // only for a takeover: the id of the base that it occupies
};

struct SaveMapSettingData : SettingData<SaveMapSettingData> {
  RECORD(SaveMapSettingData);
  FIELD(timeObjects, List<Ptr<MapTimeObject>>);
  FIELD(alienBase, Ptr<MapTimeObject>);   // the takeover, an activity that occupies a base; null if there is none

  Text FileName() const override { return "save_map"; }

  Ptr<MapTimeObject> Get(std::string_view id) const;  // null if the activity has no place yet

  // These functions don't write the file. Call SaveToFile after them.
  void Add(const Text& id, MapCell pos);       // does nothing if the activity has a place already
  void Clear(const List<Text>& liveIds);       // removes all `timeObjects` except those with these ids
  void AddAlienBase(const Text& id, int gid);  // replaces `alienBase`

  // These functions write the file themselves.
  void ClearAll();                             // removes all `timeObjects`
  void ClearAlienBase();                       // removes `alienBase`
};
