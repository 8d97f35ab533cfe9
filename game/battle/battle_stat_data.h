// What analytics learns about the end of a level and of each of its fights. Until it is reported, the settings save keeps
// it, so that a battle which the application didn't survive is reported at the next start.
#pragma once
#include "game/core/stat_data.h"

struct LevelFinishStatData : StatData {
  STAT_DATA(LevelFinishStatData);
  FIELD(level_number, int) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);                 // a BattleType name
  FIELD(result, Text) = "game_closed";     // a BattleResult name
  FIELD(time, int) = 0;
  FIELD(booster_use_count, int) = 0;
  FIELD(booster_use_details, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(skill_use, Text);
  FIELD(merge, Text);
  FIELD(multiply, Text);
  FIELD(reward, Text);
  FIELD(revive, int) = 0;
  FIELD(spend, Text);
  FIELD(enemy_hp, int64_t) = 0;
};

struct StageFinishStatData : StatData {
  STAT_DATA(StageFinishStatData);
  FIELD(level_number, int) = 0;
  FIELD(level_name, Text);
  FIELD(level_type, Text);
  FIELD(screen_id, Text);
  FIELD(start_booster, Text);
  FIELD(stage_number, int) = 0;
  FIELD(stage_preset, Text);
  FIELD(stage_type, Text);
  FIELD(hp, int64_t) = 0;
  FIELD(enemy_hp, int64_t) = 0;
  FIELD(result, Text) = "game_closed";
  FIELD(time, int) = 0;
  FIELD(booster_use_details, Text);
  FIELD(skill_use, Text);
  FIELD(merge, Text);
  FIELD(multiply, Text);
  FIELD(revive, int) = 0;
  FIELD(spend, Text);
};
