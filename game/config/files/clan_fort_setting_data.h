// The configuration file "clan_fort" with the rooms that a clan can build in its fort. Each level of a room gives
// a bonus to all members of the clan. The enum ClanBuildType lists the rooms.
//
//   auto nextLevel = AppSettings::Forts()->GetItem(ClanBuildType::lab, builtLevel + 1);  // null after the last
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// One level of a room. Don't confuse its two levels: `Index` is the level of the room, and `level` is the level
// that the clan must have to build it.
struct RoomInfo {
  RECORD(RoomInfo);
  FIELD(keyword, Text);                   // the room and its level: "fort_3"
  FIELD(level, int) = 0;                  // the level that the clan must have
  FIELD(build_time, int) = 0;             // in minutes
  FIELD(tokens, int) = 0;                 // the price in clan tokens
  FIELD(perk, Text);                      // the bonus and its amount: "clan_place:2"

  // Set by Init, when the file is loaded.
  int Index = 0;                          // the room's level, from 1
  BonusesType Bonus = BonusesType::none;
  int AmountBonus = 0;

  // Set by ClanFortSettingData::OnLoaded.
  bool StartLevel = false;                // this is the first level of the room
  bool EndLevel = false;                  // this is the last level of the room

  void Init();
  ClanBuildType BuildType() const;
};

struct ClanFortSettingData : SettingData<ClanFortSettingData> {
  RECORD(ClanFortSettingData);
  FIELD(items, List<Ptr<RoomInfo>>);

  Text FileName() const override { return "clan_fort"; }
  void OnLoaded() override;
  Ptr<RoomInfo> GetItem(ClanBuildType type, int index) const;   // `index`: the room's level, from 1
  List<Ptr<RoomInfo>> GetListByType(ClanBuildType type) const;  // all levels of a room
  // Returns how much of this bonus the levels of a room up to `highestLevel` give together.
  int SumOfBonus(ClanBuildType type, BonusesType bonus, int highestLevel) const;

  // Returns the clan's bonuses that make gadgets reload faster. Each built level of a room adds one entry. The
  // callback `builtLevel` returns which level of a room the clan has built.
  List<BonusesType> GetGadgetBonuses(const std::function<int(ClanBuildType)>& builtLevel) const;

 private:
  void AddBuilding(ClanBuildType type, const Ptr<RoomInfo>& item) { _buildings[type].push_back(item); }

  Map<ClanBuildType, List<Ptr<RoomInfo>>> _buildings;  // all levels of each room
};
