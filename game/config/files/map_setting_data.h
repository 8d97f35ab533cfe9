// The configuration file "globalmap": what stands on the global map and which timed activities appear there.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// A permanent object. The ruby mine is always the one with id 0, the main base the one with id 1.
struct Globalmap {
  RECORD(Globalmap);
  FIELD(id, int) = 0;
  FIELD(type_, Text);
  FIELD(level, int) = 0;
  FIELD(boss_key, Text);
  FIELD(chest_no, int) = 0;
  FIELD(chest_key, Text);

  ::MapType MapType() const { return enumOf<::MapType>(type_); }
  ::MapIconType MapIconType() const { return enumOf<::MapIconType>(type_); }
  ::ChestType ChestType() const { return enumOf<::ChestType>(chest_key); }
};

// A kind of timed activity.
struct GmTimeActivity {
  RECORD(GmTimeActivity);
  FIELD(keyword, Text);
  FIELD(boss_key, Text);
  FIELD(bots, List<Text>);

  ::MapIconType MapIconType() const { return enumOf<::MapIconType>(keyword); }
};

struct MapSettingData : SettingData<MapSettingData> {
  RECORD(MapSettingData);
  FIELD(globalmap, List<Ptr<Globalmap>>);
  FIELD(gm_time_activities, List<Ptr<GmTimeActivity>>);

  Text FileName() const override { return "globalmap"; }
  void OnLoaded() override;
  Ptr<Globalmap> GetById(int id) const;
  Ptr<GmTimeActivity> GetByType(MapIconType type) const;

 private:
  Map<int, Ptr<Globalmap>> _items;
};
