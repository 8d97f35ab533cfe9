// The local save "save_indicators": what red dots must remember beyond a restart.
#pragma once
#include "game/config/setting_data.h"

ENUM(IndicatorTimeType, none, eventmap_new_chest, eventmap_opened_chest, duel_has_rival, duel_new_rival);

// Keeps a dot dark until some moment of the device's own clock.
struct TimeSignal {
  RECORD(TimeSignal);
  FIELD(key, IndicatorTimeType) = IndicatorTimeType::none;
  FIELD(endTime, double) = 0;              // see LocalSeconds

  TimeSignal() = default;
  TimeSignal(IndicatorTimeType key, int expTime) : key(key) { SetEndTime(expTime); }
  void SetEndTime(int expTime);            // in so many seconds
};

// Awarded things that the player hasn't looked at yet. Add and Remove tell whether anything has changed.
struct ItemSignal {
  RECORD(ItemSignal);
  FIELD(skin, List<Text>);
  FIELD(gloves, List<int>);
  FIELD(banners, List<int>);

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
  FIELD(data, List<Text>);                 // names of the groups that are lit
  FIELD(signals, List<TimeSignal>);        // one for each key
  FIELD(items, ItemSignal);

  Text FileName() const override { return "save_indicators"; }

  // Adds what the server has lit, and gives all.
  const List<Text>& Get(const List<Text>& indicators);
  bool IsSave(const Text& indicator) const { return data.has(indicator); }
  void Add(const Text& indicator);
  void Remove(const Text& indicator);
  void Clear();

  void SaveTimeSignal(IndicatorTimeType key, int expTime);
  bool HasTimeSignal(IndicatorTimeType key) const;
  void DeleteTimeSignal(IndicatorTimeType key);
  void RemoveTimeSignal(IndicatorTimeType key);            // writes nothing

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
};
