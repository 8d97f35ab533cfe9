// What every leaderboard is asked, and what the server answers.
#pragma once
#include "game/net/receive_data.h"

struct TopPost {
  RECORD(TopPost);
  FIELD(key, Text) = "wins_day";           // a TopType name
};

// A player, or a clan: that has `name` and an emblem.
struct TopData {
  RECORD(TopData);
  FIELD(id, Text);
  FIELD(nick, Text);
  FIELD(level, int32_t) = 0;
  FIELD(value, uint64_t) = 0;
  FIELD(skin, Text);
  FIELD(equipment, Text);                  // "helmet:gale:rare,boots:tide:common"
  FIELD(name, Text);
  FIELD(emblem, Text);
  FIELD(emblem_exp, int64_t) = 0;
  FIELD(cln_name, Text);
  FIELD(banner_vis, int32_t) = 0;
  FIELD(gloves_id, int32_t) = 0;
  FIELD(banner_id, int32_t) = 0;
};

struct TopPack : ReceiveData {
  RECORD(TopPack, ReceiveData);
  FIELD(current_top, Text);
  FIELD(list, List<Ptr<TopData>>);         // the best first
  FIELD(my_value, uint64_t) = 0;
  FIELD(exp_time, int32_t) = 0;            // seconds until the day or week ends
  FIELD(season_exp, int32_t) = 0;
  FIELD(season_id, int32_t) = 0;
};
