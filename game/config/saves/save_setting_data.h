// The local save "save_setting". It contains the player's settings on this device, which questions the player
// has already been asked, and the analytics records of the running battle. The functions that change something
// also write the file. After changing a field yourself, call SaveToFile:
//
//   auto save = AppSettings::SettingsSave();
//   save->isOnMusic = false;
//   save->SaveToFile();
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

  // Returns false if the caller must now ask the player to sign in to the app store's game service. This happens
  // once after he has reached level 50, once after level 100, and so on. All other calls return true.
  bool WasShownPlayMarket(int level);
  void SaveShowRate();

  // Save the analytics records of the running battle. Pass null to remove a record.
  void SaveFinishLevelStats(Ptr<LevelFinishStatData> record);
  void SaveFinishStageStats(Ptr<StageFinishStatData> record);
  void RemoveStartLevel() { SaveFinishLevelStats(nullptr); }  // removes `lData`

  void AddNotification(const List<int>& ids);
  bool HasNotification(int id) const { return notifications.has(id); }
  void RemoveNotification(int id);

 private:
  static constexpr int stepShowMarket = 50;
};
