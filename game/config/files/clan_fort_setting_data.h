// The configuration file "clan_fort": every level of every building of a clan's fort.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct RoomInfo {
  RECORD(RoomInfo);
  FIELD(keyword, Text);                    // "fort_3": the building and its level
  FIELD(level, int) = 0;                   // the clan level that it needs
  FIELD(build_time, int) = 0;              // minutes
  FIELD(tokens, int) = 0;
  FIELD(perk, Text);                       // "clan_place:2"

  int Index = 0;
  BonusesType Bonus = BonusesType::none;
  int AmountBonus = 0;
  bool StartLevel = false;                 // the first and the last level of its building
  bool EndLevel = false;

  void Init();
  ClanBuildType BuildType() const;
};

struct ClanFortSettingData : SettingData<ClanFortSettingData> {
  RECORD(ClanFortSettingData);
  FIELD(items, List<Ptr<RoomInfo>>);

  Text FileName() const override { return "clan_fort"; }
  void OnLoaded() override;
  void AddBuilding(ClanBuildType type, const Ptr<RoomInfo>& item) { _buildings[type].push_back(item); }
  Ptr<RoomInfo> GetItem(ClanBuildType type, int index) const;
  List<Ptr<RoomInfo>> GetListByType(ClanBuildType type) const;

  // The gadgets that reload faster, once for every level built; `roomLevel` tells how far a clan has built a type.
  List<BonusesType> GetGadgetBonuses(const std::function<int(ClanBuildType)>& roomLevel) const;

 private:
  Map<ClanBuildType, List<Ptr<RoomInfo>>> _buildings;
};
