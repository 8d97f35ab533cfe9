#include "game/config/saves/save_setting_data.h"

#include <algorithm>

#include "engine/core/json.h"
#include "engine/files/write_soon.h"
#include "game/config/saves/battle_stat_data.h"

DESCRIBE(SaveSettingData);

namespace {
// Writes the file on another thread. The analytics records change with every move in a battle, and the game would
// stutter if it waited for the disk.
void SaveSoon() {
  const auto& save = *SaveSettingData::Instance();
  writeFileSoon(save.LocalFilePath(), writeJson(save));
}
}  // namespace

// Returns false if the game has to ask the player now whether he wants to sign in. In spite of its name, the function
// then also stores that he has been asked: it sets the level of the next question, which is the next multiple of 50.
bool SaveSettingData::WasShownPlayMarket(int level) {
  if (level < showPlayMarketLevel) return true;

  int stepsReached = level / stepShowMarket;
  showPlayMarketLevel = stepShowMarket * (stepsReached + 1);
  SaveToFile();
  return false;
}

void SaveSettingData::SaveShowRate() {
  isShowRate = true;
  SaveToFile();
}

void SaveSettingData::SaveFinishLevelStats(Ptr<LevelFinishStatData> record) {
  lData = std::move(record);
  SaveSoon();
}

void SaveSettingData::SaveFinishStageStats(Ptr<StageFinishStatData> record) {
  sData = std::move(record);
  SaveSoon();
}

void SaveSettingData::AddNotification(const List<int>& ids) {
  for (int id : ids)
    if (!HasNotification(id)) notifications.push_back(id);
  SaveToFile();
}

void SaveSettingData::RemoveNotification(int id) {
  auto found = std::find(notifications.begin(), notifications.end(), id);
  if (found != notifications.end()) notifications.erase(found);
  SaveToFile();
}
