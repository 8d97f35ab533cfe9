#include "game/config/saves/save_indicator_setting_data.h"

#include <algorithm>

#include "game/core/local_time.h"

DESCRIBE(TimeSignal);
DESCRIBE(ItemSignal);
DESCRIBE(SaveIndicatorSettingData);

namespace {
void AddIfMissing(List<Text>& list, const Text& entry) {
  if (!list.has(entry)) list.push_back(entry);
}
}  // namespace

void TimeSignal::SetEndTime(int expTime) { endTime = LocalSeconds() + expTime; }

// A red dot on a button tells the player that there is something new. Adds the dots that the server has switched
// on, and returns all dots. (The name doesn't say that it adds some.)
const List<Text>& SaveIndicatorSettingData::Get(const List<Text>& indicators) {
  for (const auto& indicator : indicators) AddIfMissing(data, indicator);
  SaveToFile();
  return data;
}

void SaveIndicatorSettingData::Add(const Text& indicator) {
  AddIfMissing(data, indicator);
  SaveToFile();
}

void SaveIndicatorSettingData::Remove(const Text& indicator) {
  std::erase(data, indicator);
  SaveToFile();
}

void SaveIndicatorSettingData::Clear() {
  data.clear();
  signals.clear();
  items = {};
  SaveToFile();
}

// Hides a red dot for `expTime` seconds.
void SaveIndicatorSettingData::SaveTimeSignal(IndicatorTimeType key, int expTime) {
  TimeSignal signal(key, expTime);
  RemoveTimeSignal(key);
  signals.push_back(signal);
  SaveToFile();
}

// Returns whether a red dot is hidden at the moment.
bool SaveIndicatorSettingData::HasTimeSignal(IndicatorTimeType key) const {
  auto found = std::find_if(signals.begin(), signals.end(), [&](const auto& signal) { return signal.key == key; });
  return found != signals.end() && LocalSeconds() < found->endTime;
}

void SaveIndicatorSettingData::DeleteTimeSignal(IndicatorTimeType key) {
  RemoveTimeSignal(key);
  SaveToFile();
}

void SaveIndicatorSettingData::RemoveTimeSignal(IndicatorTimeType key) {
  std::erase_if(signals, [&](const auto& signal) { return signal.key == key; });
}

namespace {
// The items that the player has won but not looked at yet.
ItemSignal& NewItems() { return SaveIndicatorSettingData::Instance()->items; }

void SaveIfChanged(bool hasChanged) {
  if (hasChanged) SaveIndicatorSettingData::Instance()->SaveToFile();
}
}  // namespace

void SaveIndicatorSettingData::SaveSkin(const Text& type) { SaveIfChanged(NewItems().AddSkin(type)); }
void SaveIndicatorSettingData::DeleteSkin(const Text& type) { SaveIfChanged(NewItems().RemoveSkin(type)); }
void SaveIndicatorSettingData::SaveGlove(int id) { SaveIfChanged(NewItems().AddGlove(id)); }
void SaveIndicatorSettingData::DeleteGlove(int id) { SaveIfChanged(NewItems().RemoveGlove(id)); }
void SaveIndicatorSettingData::SaveBanner(int id) { SaveIfChanged(NewItems().AddBanner(id)); }
void SaveIndicatorSettingData::DeleteBanner(int id) { SaveIfChanged(NewItems().RemoveBanner(id)); }
