#include "game/config/saves/save_indicator_setting_data.h"

#include <algorithm>

#include "game/core/local_time.h"

DESCRIBE(TimeSignal);
DESCRIBE(ItemSignal);
DESCRIBE(SaveIndicatorSettingData);

namespace {
void SaveIf(bool changed) {
  if (changed) SaveIndicatorSettingData::Instance()->SaveToFile();
}
ItemSignal& Unseen() { return SaveIndicatorSettingData::Instance()->items; }
}  // namespace

void TimeSignal::SetEndTime(int expTime) { endTime = LocalSeconds() + expTime; }

const List<Text>& SaveIndicatorSettingData::Get(const List<Text>& indicators) {
  for (const auto& indicator : indicators)
    if (!IsSave(indicator)) data.push_back(indicator);
  SaveToFile();
  return data;
}

void SaveIndicatorSettingData::Add(const Text& indicator) {
  if (!IsSave(indicator)) data.push_back(indicator);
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

void SaveIndicatorSettingData::SaveSkin(const Text& type) { SaveIf(Unseen().AddSkin(type)); }
void SaveIndicatorSettingData::DeleteSkin(const Text& type) { SaveIf(Unseen().RemoveSkin(type)); }
void SaveIndicatorSettingData::SaveGlove(int id) { SaveIf(Unseen().AddGlove(id)); }
void SaveIndicatorSettingData::DeleteGlove(int id) { SaveIf(Unseen().RemoveGlove(id)); }
void SaveIndicatorSettingData::SaveBanner(int id) { SaveIf(Unseen().AddBanner(id)); }
void SaveIndicatorSettingData::DeleteBanner(int id) { SaveIf(Unseen().RemoveBanner(id)); }
