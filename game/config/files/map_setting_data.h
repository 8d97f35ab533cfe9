// The configuration file "globalmap" with the permanent places on the global map, and with the kinds of
// activities that appear there for a limited time.
//
//   auto place = AppSettings::Map()->GetById(mine->glo_id);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// A permanent place on the global map. The ruby mine has the id 0, and the main base has the id 1.
struct Globalmap {
  RECORD(Globalmap);
  FIELD(id, int) = 0;
  FIELD(type_, Text);                     // "baza", "boss", "ruby_mine" …; see MapType() and MapIconType()
  FIELD(level, int) = 0;                  // the campaign level that opens the place
  FIELD(boss_key, Text);                  // only for a boss: the opponent's keyword
  // These fields are only for a boss. Each boss has a chest of his own, which the player gets for winning.
  FIELD(chest_no, int) = 0;               // the number of the chest among those of the same type, from 1
  FIELD(chest_key, Text);                 // the type of the chest, a ChestType name

  ::MapType MapType() const { return enumOf<::MapType>(type_); }
  // Returns the type as a MapIconType, such as `baza` or `boss`, or `none` for the ruby mine. Activities have a
  // MapIconType, too.
  ::MapIconType MapIconType() const { return enumOf<::MapIconType>(type_); }
  ::ChestType ChestType() const { return enumOf<::ChestType>(chest_key); }
};

// A kind of activity that appears on the global map for a limited time.
struct GmTimeActivity {
  RECORD(GmTimeActivity);
  FIELD(keyword, Text);  // a MapIconType name
  FIELD(boss_key, Text);  // the last opponent, in activities with a boss
  FIELD(bots, List<Text>);  // keywords of the other opponents

  ::MapIconType MapIconType() const { return enumOf<::MapIconType>(keyword); }
  Text FirstOpponent() const { return bots.empty() ? boss_key : bots.front(); }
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
  void AddRubyMine();
  void RemoveRepeatedIds();

  Map<int, Ptr<Globalmap>> _items;  // by id
};
