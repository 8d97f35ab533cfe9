// The local save "save_setting": what the player chose on this device, which prompts were shown, and what is still to
// be reported of a battle that was cut short.
#pragma once
#include "game/config/setting_data.h"

struct LevelFinishStatData;
struct StageFinishStatData;

struct SaveSettingData : SettingData<SaveSettingData> {
  RECORD(SaveSettingData);
  FIELD(language, Text);                   // "" when none was chosen yet
  FIELD(isOnSound, bool) = true;
  FIELD(isOnMusic, bool) = true;
  FIELD(showPlayMarketLevel, int) = stepShowMarket;       // when the sign-in prompt comes next
  FIELD(isShowRate, bool) = false;
  FIELD(lData, Ptr<LevelFinishStatData>);
  FIELD(sData, Ptr<StageFinishStatData>);
  FIELD(notifications, List<int>);         // those that are planned

  Text FileName() const override { return "save_setting"; }

  // Every change is written at once.
  // False when the sign-in prompt is due at this level; it is then put off to the next step.
  bool WasShownPlayMarket(int level);
  void SaveShowRate();
  void SaveFinishLevelStats(Ptr<LevelFinishStatData> record);
  void SaveFinishStageStats(Ptr<StageFinishStatData> record);
  void RemoveStartLevel() { SaveFinishLevelStats(nullptr); }
  void AddNotification(const List<int>& ids);
  bool HasNotification(int id) const { return notifications.has(id); }
  void RemoveNotification(int id);

 private:
  static constexpr int stepShowMarket = 50;
};
