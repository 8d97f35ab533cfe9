// Makes a few hand-written lines the configuration file of their kind.
#pragma once
#include "engine/core/json.h"

template <class T>
void LoadSetting(const Text& json) {
  auto record = make<T>();
  readAnswer(json, *record);
  T::Instance(record);
  record->OnLoaded();
}
