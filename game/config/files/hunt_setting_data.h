// The configuration file of the current event. There are two files, and both are read into the struct
// HuntSettingData:
// - "hunt" is for the event "hunt", in which the player fights against one boss after the other.
// - "moon" is for all other events. These have a map with places to win: "moon", "volcano", "zombie" and so on.
//
//   co_await AppSettings::DownloadEvent("moon");                            // load the file
//   AppSettings::Events()->InitCurrentEventmapData("volcano");              // choose the event's map
//   auto place = AppSettings::Events()->GetMapInfoByKey("common_7");        // look up a place on it
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct HuntBoss {
  RECORD(HuntBoss);
  FIELD(id, int) = 0;                     // the number in the row, from 1
  FIELD(keyword, Text);
  FIELD(buffs_count, int) = 0;            // how many buffs the boss has
  FIELD(level_offset, int) = 0;           // how much stronger the boss is than the player's level; can be negative
  FIELD(awards, Text);                    // "gold_parts:2;hunt_tokens:3"
};

// A buff that makes a boss stronger.
struct HuntBossBuff {
  RECORD(HuntBossBuff);
  FIELD(keyword, Text);                   // a BossBuffType name
  FIELD(stack_count, int) = 0;            // how often one boss can have it
  FIELD(value1, int) = 0;                 // the strength; the meaning depends on the buff
  FIELD(value2, int) = 0;

  BossBuffType BuffType() const { return enumOf<BossBuffType>(keyword); }
  std::array<int, 2> Params() const { return {value1, value2}; }
};

// A buff that makes the player stronger in the event "hunt".
struct HuntMyBuff {
  RECORD(HuntMyBuff);
  FIELD(keyword, Text);                   // a PlayerBuffType name
  FIELD(stack_count, int) = 0;            // how often the player can have it
  FIELD(value, int) = 0;                  // the strength, in most cases in per cent

  PlayerBuffType BuffType() const { return enumOf<PlayerBuffType>(keyword); }
  int Params() const { return value; }
};

ENUM(BotSubtype, none, boss, mini_1, mini_2);

// The state of a place on the map of an event: the player can win it now (`current`), has won it (`complete`), or
// must win others first (`next`).
ENUM(EvenMapState, none, current, complete, next);

// One place on the map of an event. The map has two tracks: one for everybody, and one for owners
// of the event pass.
struct EventMapInfo {
  RECORD(EventMapInfo);
  FIELD(key, Text);                       // "common_7" or "eventpass_3"
  FIELD(id, int) = 0;                     // the number on its track, from 1
  FIELD(bots_arr, Text);                  // the opponents: "deckhand,newt,jelly"
  FIELD(boss_keyword, Text);              // the last opponent, if it is a boss
  FIELD(level_offset, int) = 0;           // how much stronger they are than the player's level; can be negative
  FIELD(awards, Text);                    // "gloves_resource:3;common_resource:1"
  FIELD(bot_subtype, Text);               // a BotSubtype name

  int Index = 0;                          // the index in the list; set by InitCurrentEventmapData
  bool IsCommon() const { return key.find("common") != Text::npos; }  // on the track for everybody
  ::BotSubtype BotSubtype() const { return enumOf<::BotSubtype>(bot_subtype); }
  bool IsBoss() const { return BotSubtype() == ::BotSubtype::boss; }
  bool IsFirstMiniboss() const { return BotSubtype() == ::BotSubtype::mini_1; }
  bool IsSecondMiniboss() const { return BotSubtype() == ::BotSubtype::mini_2; }
};

struct HuntSettingData : SettingData<HuntSettingData> {
  RECORD(HuntSettingData);
  // These fields are only in the file "hunt".
  FIELD(hunt_bosses, List<Ptr<HuntBoss>>);
  FIELD(hunt_boss_buffs, List<Ptr<HuntBossBuff>>);
  FIELD(hunt_my_buffs, List<Ptr<HuntMyBuff>>);

  // These fields are only in the file "moon", which contains the maps of all events.
  FIELD(moon_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(mothership_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(deep_mine_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(zombie_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(volcano_eventmap, List<Ptr<EventMapInfo>>);
  FIELD(bandits_eventmap, List<Ptr<EventMapInfo>>);

  // The map of the current event: a copy of one of the maps above. Set by InitCurrentEventmapData, not by the file.
  FIELD(current_eventmap, List<Ptr<EventMapInfo>>);

  // The ids of the last places on the map of the current event. In spite of their names, they are for all events
  // with a map, not only for "moon". Set by InitCurrentEventmapData.
  int MoonLastCommonId = 0;               // on the track for everybody
  int MoonLastPassId = 0;                 // on the track for owners of the event pass

  Text FileName() const override { return _key; }
  void SetLoadKey(const Text& key) { _key = key; }  // "hunt" or "moon"

  // Chooses the map of an event, for example "moon". Call this after AppSettings::DownloadEvent, and before
  // GetMapInfoByKey and GetStateMapByKeyword.
  void InitCurrentEventmapData(std::string_view key);
  Ptr<EventMapInfo> GetMapInfoByKey(std::string_view key) const;
  // Returns whether the player has won the place `key`, can win it now, or must win others first. The player wins
  // the places of a track one after the other. `progress` is the id of the last one that he has won there.
  EvenMapState GetStateMapByKeyword(std::string_view key, int progress) const;

  Ptr<HuntBoss> GetById(int id) const;
  int BossIdMax() const;                  // the id of the last boss; 0 if there are none
  Ptr<HuntBossBuff> GetBossBuff(BossBuffType type) const;
  Ptr<HuntMyBuff> GetPlayerBuff(PlayerBuffType type) const;
  Ptr<HuntMyBuff> GetPlayerBuffShield() const { return GetPlayerBuff(PlayerBuffType::start_with_shield); }

 private:
  const List<Ptr<EventMapInfo>>* MapOfEvent(std::string_view key) const;

  Text _key;
};
