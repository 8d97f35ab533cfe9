// The local save "save_indicators" with the state of red dots that must survive a restart. A red dot on a button
// tells the player that there is something new. The save has three lists:
// - `data`: the red dots that are switched on
// - `signals`: the red dots that are hidden for some time
// - `items`: the items that the player has won but not looked at yet
//
//   SaveIndicatorSettingData::SaveSkin("diver");                      // the player has won a skin
//   AppSettings::IndicatorSave()->SaveTimeSignal(IndicatorTimeType::duel_has_rival, seconds);  // hides the dot
//
// To change `data`, use IndicatorController::AddSave and RemoveSave.
#pragma once
#include "game/config/setting_data.h"

ENUM(IndicatorTimeType, none, eventmap_new_chest, eventmap_opened_chest, duel_has_rival, duel_new_rival);

// Hides a red dot until `endTime`, because the player has already opened the screen that it points to.
struct TimeSignal {
  RECORD(TimeSignal);
  FIELD(key, IndicatorTimeType) = IndicatorTimeType::none;
  FIELD(endTime, double) = 0;             // on the device's clock, see LocalSeconds

  TimeSignal() = default;
  TimeSignal(IndicatorTimeType key, int expTime) : key(key) { SetEndTime(expTime); }
  void SetEndTime(int expTime);           // in seconds from now
};

// The items that the player has won but not looked at yet. The functions that add or remove an item return
// whether this has changed the list.
struct ItemSignal {
  RECORD(ItemSignal);
  FIELD(skin, List<Text>);                // names of skins
  FIELD(gloves, List<int>);               // ids
  FIELD(banners, List<int>);              // ids

  bool AddSkin(const Text& type) { return Add(skin, type); }
  bool AddGlove(int id) { return Add(gloves, id); }
  bool AddBanner(int id) { return Add(banners, id); }
  bool RemoveSkin(const Text& type) { return std::erase(skin, type) > 0; }
  bool RemoveGlove(int id) { return std::erase(gloves, id) > 0; }
  bool RemoveBanner(int id) { return std::erase(banners, id) > 0; }
  bool HasSkins() const { return !skin.empty(); }
  bool HasGloves() const { return !gloves.empty(); }
  bool HasBanners() const { return !banners.empty(); }
  bool HasTypeSkin(const Text& type) const { return skin.has(type); }
  bool HasGlove(int id) const { return gloves.has(id); }
  bool HasBanner(int id) const { return banners.has(id); }

 private:
  template <class T>
  static bool Add(List<T>& list, const T& item) {
    if (list.has(item)) return false;
    list.push_back(item);
    return true;
  }
};

struct SaveIndicatorSettingData : SettingData<SaveIndicatorSettingData> {
  RECORD(SaveIndicatorSettingData);
  FIELD(data, List<Text>);                // names of the red dots that are shown
  FIELD(signals, List<TimeSignal>);       // at most one for each key
  FIELD(items, ItemSignal);

  Text FileName() const override { return "save_indicators"; }

  // All functions that change something also write the file.
  void Clear();                                             // empties all three lists

  // Functions for `data`.
  bool IsSave(const Text& indicator) const { return data.has(indicator); }  // whether the dot is switched on
  void Add(const Text& indicator);
  void Remove(const Text& indicator);
  // In spite of its name, switches these dots on. Returns all dots that are on. Only IndicatorController uses this.
  const List<Text>& Get(const List<Text>& indicators);

  // Functions for `signals`.
  void SaveTimeSignal(IndicatorTimeType key, int expTime);  // hides the dot for `expTime` seconds
  bool HasTimeSignal(IndicatorTimeType key) const;          // whether the dot is hidden now
  void DeleteTimeSignal(IndicatorTimeType key);             // shows the dot again

  // Functions for `items`, the list of new items. A Save function adds an item that the player has won. A Delete
  // function removes the item when the player has looked at it.
  static void SaveSkin(const Text& type);
  static void DeleteSkin(const Text& type);
  static bool HasSkins() { return Instance()->items.HasSkins(); }
  static bool HasTypeSkin(const Text& type) { return Instance()->items.HasTypeSkin(type); }
  static void SaveGlove(int id);
  static void DeleteGlove(int id);
  static bool HasGloves() { return Instance()->items.HasGloves(); }
  static bool HasGlove(int id) { return Instance()->items.HasGlove(id); }
  static void SaveBanner(int id);
  static void DeleteBanner(int id);
  static bool HasBanners() { return Instance()->items.HasBanners(); }
  static bool HasBanner(int id) { return Instance()->items.HasBanner(id); }

 private:
  void RemoveTimeSignal(IndicatorTimeType key);  // doesn't write the file
};
