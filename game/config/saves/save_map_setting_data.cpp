#include "game/config/saves/save_map_setting_data.h"

#include "game/core/find.h"

DESCRIBE(MapCell);
DESCRIBE(MapTimeObject);
DESCRIBE(SaveMapSettingData);

// Stores the cell of the map on which an activity has appeared.
void SaveMapSettingData::Add(const Text& id, MapCell pos) {
  if (Get(id)) return;

  auto object = make<MapTimeObject>();
  object->id = id;
  object->pos = pos;
  timeObjects.push_back(object);
}

Ptr<MapTimeObject> SaveMapSettingData::Get(std::string_view id) const {
  return FindFirst(timeObjects, &MapTimeObject::id, id);
}

// Removes the activities that aren't on the map any more. `liveIds` are the ids of those that still are.
void SaveMapSettingData::Clear(const List<Text>& liveIds) {
  std::erase_if(timeObjects, [&](const auto& object) { return !object || !liveIds.has(object->id); });
}

void SaveMapSettingData::ClearAll() {
  timeObjects.clear();
  SaveToFile();
}

void SaveMapSettingData::AddAlienBase(const Text& id, int gid) {
  alienBase = make<MapTimeObject>();
  alienBase->id = id;
  alienBase->gid = gid;
}

void SaveMapSettingData::ClearAlienBase() {
  alienBase = nullptr;
  SaveToFile();
}
