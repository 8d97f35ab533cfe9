// Built-in settings: files that ship with the game and say which sprites, colours and templates the screens use. Each
// kind is a record in the file "Settings/<name of the type>.json". Instance() reads the file when it is first called,
// and returns the same record from then on:
//
//   struct MapSetting : Setting<MapSetting> { RECORD(MapSetting); … };
//   const auto& settings = *MapSetting::Instance();
#pragma once
#include "engine/core/type.h"
#include "engine/task/task.h"
#include "game/core/singleton.h"

namespace setting {
// Reads the file of this type into `record`. If the file is missing or broken, it logs the error and returns false.
bool load(void* record, const Type& type);
}  // namespace setting

template <class T>
class Setting {
 public:
  // Returns null if the file can't be read.
  static const Ptr<T>& Instance();
  // Reads the file now, so that the first screen needn't wait for it.
  static Task<> PreloadTask() {
    Instance();
    co_return;
  }
};

// GameSetting and IconSetting are so large that only their own source files instantiate this function (`extern
// template`).
template <class T>
const Ptr<T>& Setting<T>::Instance() {
  const Ptr<T>& current = singletons::slot<Ptr<T>>();
  if (current) return current;

  auto record = make<T>();
  bool isLoaded = setting::load(record.get(), T::type());
  if (isLoaded) singletons::keep(record);  // `current` refers to the same place, so it is set now
  return current;
}
