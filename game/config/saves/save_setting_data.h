// The local save "save_setting": the player's settings on this device, which prompts were shown, and the analytics
// records of the running battle. Each function that changes something also writes the file.
#pragma once
#include "game/config/setting_data.h"

struct LevelFinishStatData;
struct StageFinishStatData;

struct SaveSettingData : SettingData<SaveSettingData> {
  RECORD(SaveSettingData);
  FIELD(language, Text);                             // "EN"; "" before the first language is installed
  FIELD(isOnSound, bool) = true;
  FIELD(isOnMusic, bool) = true;
  FIELD(showPlayMarketLevel, int) = stepShowMarket;  // the level at which the player is next asked to sign in
  FIELD(isShowRate, bool) = false;                   // the player was asked to rate the game
  FIELD(lData, Ptr<LevelFinishStatData>);            // analytics of the running battle, see battle_stat_data.h
  FIELD(sData, Ptr<StageFinishStatData>);            // analytics of the fight against the current opponent
  FIELD(notifications, List<int>);                   // planned notifications of the phone, as MapIconType numbers

  Text FileName() const override { return "save_setting"; }

  // Returns false if the player should be asked now to sign in to the app store's game service. After that, it
  // returns true until the player reaches the next multiple of 50 levels.
  bool WasShownPlayMarket(int level);
  void SaveShowRate();

  // Null removes the record, because it was sent.
  void SaveFinishLevelStats(Ptr<LevelFinishStatData> record);
  void SaveFinishStageStats(Ptr<StageFinishStatData> record);
  void RemoveStartLevel() { SaveFinishLevelStats(nullptr); }

  void AddNotification(const List<int>& ids);
  bool HasNotification(int id) const { return notifications.has(id); }
  void RemoveNotification(int id);

 private:
  static constexpr int stepShowMarket = 50;
};
