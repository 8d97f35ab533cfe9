// The base class of settings files that come with the game. They contain the sprites, colours and templates that
// the screens use. The struct MapSetting is read from the file "Settings/MapSetting.json". The first call of
// Instance() reads the file, and all calls return the same object:
//
//   struct MapSetting : Setting<MapSetting> { RECORD(MapSetting); … };
//   const auto& settings = *MapSetting::Instance();
#pragma once
#include "engine/core/type.h"
#include "engine/task/task.h"
#include "game/core/singleton.h"

namespace setting {
// Reads the settings file of `type` into `record`. If the file is missing or damaged, logs the error and returns
// false.
bool load(void* record, const Type& type);
}  // namespace setting

template <class T>
class Setting {
 public:
  // Returns the settings from the file, or null if the file can't be read.
  static const Ptr<T>& Instance();
  // Reads the file in advance, so that the first screen that needs it opens without a delay.
  static Task<> PreloadTask() {
    Instance();
    co_return;
  }
};

// Reads the file when it is called for the first time. For GameSetting and IconSetting, only one source file
// compiles this template (`extern template`), because the structs are so large.
template <class T>
const Ptr<T>& Setting<T>::Instance() {
  const Ptr<T>& current = singletons::slot<Ptr<T>>();
  if (current) return current;

  auto record = make<T>();
  bool isLoaded = setting::load(record.get(), T::type());
  if (isLoaded) singletons::keep(record);  // `current` refers to the same place, so it is set now
  return current;
}
