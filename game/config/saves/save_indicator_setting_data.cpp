#include "game/config/saves/save_indicator_setting_data.h"

#include <algorithm>

#include "game/core/local_time.h"

DESCRIBE(TimeSignal);
DESCRIBE(ItemSignal);
DESCRIBE(SaveIndicatorSettingData);

namespace {
void SaveIfChanged(bool hasChanged) {
  if (hasChanged) SaveIndicatorSettingData::Instance()->SaveToFile();
}
ItemSignal& NewItems() { return SaveIndicatorSettingData::Instance()->items; }
}  // namespace

void TimeSignal::SetEndTime(int expTime) { endTime = LocalSeconds() + expTime; }

// In spite of its name, Get changes the save: it adds the red dots that the server has switched on. Returns all
// dots.
const List<Text>& SaveIndicatorSettingData::Get(const List<Text>& indicators) {
  for (const auto& indicator : indicators) {
    bool isInList = IsSave(indicator);
    if (!isInList) data.push_back(indicator);
  }
  SaveToFile();  // only writes the file if the save has changed
  return data;
}

void SaveIndicatorSettingData::Add(const Text& indicator) {
  bool isInList = IsSave(indicator);
  if (!isInList) data.push_back(indicator);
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

void SaveIndicatorSettingData::SaveTimeSignal(IndicatorTimeType key, int expTime) {
  TimeSignal signal(key, expTime);
  RemoveTimeSignal(key);
  signals.push_back(signal);
  SaveToFile();
}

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

void SaveIndicatorSettingData::SaveSkin(const Text& type) { SaveIfChanged(NewItems().AddSkin(type)); }
void SaveIndicatorSettingData::DeleteSkin(const Text& type) { SaveIfChanged(NewItems().RemoveSkin(type)); }
void SaveIndicatorSettingData::SaveGlove(int id) { SaveIfChanged(NewItems().AddGlove(id)); }
void SaveIndicatorSettingData::DeleteGlove(int id) { SaveIfChanged(NewItems().RemoveGlove(id)); }
void SaveIndicatorSettingData::SaveBanner(int id) { SaveIfChanged(NewItems().AddBanner(id)); }
void SaveIndicatorSettingData::DeleteBanner(int id) { SaveIfChanged(NewItems().RemoveBanner(id)); }
