// The configuration file of the current event, "hunt" or "moon": its bosses, its buffs and its map.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct HuntBoss {
  RECORD(HuntBoss);
  FIELD(id, int) = 0;
  FIELD(keyword, Text);
  FIELD(buffs_count, int) = 0;
  FIELD(level_offset, int) = 0;
  FIELD(awards, Text);                     // separated by ";"
};

struct HuntBossBuff {
  RECORD(HuntBossBuff);
  FIELD(keyword, Text);
  FIELD(stack_count, int) = 0;
  FIELD(value1, int) = 0;
  FIELD(value2, int) = 0;

  BossBuffType BuffType() const { return enumOf<BossBuffType>(keyword); }
  std::array<int, 2> Params() const { return {value1, value2}; }
};

struct HuntMyBuff {
  RECORD(HuntMyBuff);
  FIELD(keyword, Text);
  FIELD(stack_count, int) = 0;
  FIELD(value, int) = 0;

  PlayerBuffType BuffType() const { return enumOf<PlayerBuffType>(keyword); }
  int Params() const { return value; }
};

ENUM(BotSubtype, none, boss, mini_1, mini_2);
ENUM(EvenMapState, none, current, complete, next);

// One place on an event's map, on the track for everybody or on that of the event pass.
struct EventMapInfo {
  RECORD(EventMapInfo);
  FIELD(key, Text);
  FIELD(id, int) = 0;                      // its number on its track
  FIELD(bots_arr, Text);
  FIELD(boss_keyword, Text);
  FIELD(level_offset, int) = 0;
  FIELD(awards, Text);                     // separated by ";"
  FIELD(bot_subtype, Text);

  int Index = 0;                           // its place in the whole list
  bool IsCommon() const { return key.find("common") != Text::npos; }
  ::BotSubtype BotSubtype() const { return enumOf<::BotSubtype>(bot_subtype); }
  bool IsBoss() const { return BotSubtype() == ::BotSubtype::boss; }
  bool IsFirstMiniboss() const { return BotSubtype() == ::BotSubtype::mini_1; }
  bool IsSecondMiniboss() const { return BotSubtype() == ::BotSubtype::mini_2; }
};

struct HuntSettingData : SettingData<HuntSettingData> {
  RECORD(HuntSettingData);
  FIELD(hunt_bosses, List<Ptr<HuntBoss>>);
  FIELD(hunt_boss_buffs, List<Ptr<HuntBossBuff>>);
  FIELD(hunt_my_buffs, List<Ptr<HuntMyBuff>>);
  FIELD(moon_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(mothership_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(deep_mine_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(zombie_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(volcano_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(bandits_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(current_eventmap, List<Ptr<EventMapInfo>>);        // that of the event which is on

  int MoonLastCommonId = 0;                // the last places of the two tracks
  int MoonLastPassId = 0;

  Text FileName() const override { return _key; }
  void SetLoadKey(const Text& key) { _key = key; }

  // Chooses the map of an event.
  void InitCurrentEventmapData(std::string_view key);
  Ptr<EventMapInfo> GetMapInfoByKey(std::string_view key) const;
  // `progress`: the last place that the player has completed on this track.
  EvenMapState GetStateMapByKeyword(std::string_view key, int progress) const;

  Ptr<HuntBoss> GetById(int id) const;
  int BossIdMax() const;                   // 0 when there is none
  Ptr<HuntBossBuff> GetBossBuff(BossBuffType type) const;
  Ptr<HuntMyBuff> GetPlayerBuff(PlayerBuffType type) const;
  Ptr<HuntMyBuff> GetPlayerBuffShield() const { return GetPlayerBuff(PlayerBuffType::start_with_shield); }

 private:
  Text _key;
};
