// Replaces a configuration file of the game by a text:
//
//   LoadSetting<GlovesSettingData>(R"({"gloves":[…]})");
#pragma once
#include "engine/core/json.h"

template <class T>
void LoadSetting(const Text& json) {
  auto record = make<T>();
  readAnswer(json, *record);

  T::Instance(record);
  record->OnLoaded();
}
