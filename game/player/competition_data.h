// Records of competitions: battle pass, clan duels, arena seasons, leaderboard rewards and announcements.
//
// The server sends times relative to its answer: `till_end` = 60 means that the duel ends one minute later. Call
// Init() once when a record has arrived. After that, the getters count from now: ten seconds later, TillEndTime()
// returns 50.
//
//   bool hasReward = main.battlepass->HasAwards();                    // most records are fields of MainPack
#pragma once
#include "game/core/item_data.h"
#include "game/player/timed_data.h"

// The player's progress in the battle pass. Each level has up to three rewards, one in each row: free, advanced
// and luxury. The enum BattlePassType lists the rows.
struct Battlepass {
  RECORD(Battlepass);
  FIELD(level, int32_t) = 0;         // the highest level that the player has reached
  FIELD(win_cnt, int32_t) = 0;       // won battles that count towards the next level
  FIELD(advanced_buy, int32_t) = 0;  // above 0 if the player has this row
  FIELD(luxury_buy, int32_t) = 0;
  FIELD(free_col_id, Text);          // the levels whose reward the player has collected: "1,2,3"
  FIELD(advanced_col_ids, Text);
  FIELD(luxury_col_ids, Text);

  List<int32_t> FreeLevels;  // the same three lists as numbers
  List<int32_t> AdvancedLevels;
  List<int32_t> LuxuryLevels;

  void Init();
  bool HasAdvanced() const { return advanced_buy > 0; }
  bool HasLuxury() const { return luxury_buy > 0; }
  // Returns whether the player can collect rewards from this row. The free row is open to everybody, the advanced
  // row to players with premium, and the luxury row to players in a high arena league.
  bool Owns(BattlePassType type) const;
  bool IsCollected(BattlePassType type, int32_t level) const;
  // Returns whether the player owns the row of this reward and hasn't collected the reward yet. The player may
  // still have to reach its level.
  bool IsPending(BattlePassType type, int32_t level) const { return Owns(type) && !IsCollected(type, level); }
  // Returns whether the player can collect any reward of the battle pass now.
  bool HasAwards() const;
};

// The current season of the battle pass.
struct CurrentBattlepass {
  RECORD(CurrentBattlepass);
  FIELD(season_id, int32_t) = 0;
  FIELD(set_keyword, Text);       // the theme; also the jewelry collection whose pieces the season awards
  FIELD(start_date, int32_t) = 0;
  FIELD(end_date, int32_t) = 0;
  FIELD(exp_stamp, int32_t) = 0;  // seconds until the season ends
  FIELD(template_, Text);         // the name of a TemplateType, which decides about the rewards

  void Init();
  TemplateType Template() const { return enumOf(template_, TemplateType::none); }
  int32_t ExpTime() const { return SecondsLeft(exp_stamp, _initTime); }

 private:
  double _initTime = 0;
};

// The state of a duel between two clans. `new_`: the duel will begin later. `run`: the clans fight now. `fin`:
// the duel is over.
ENUM(DuelStatus, none = 1, fin, run, new_);

// The duel between the player's clan and another one.
struct DuelData {
  RECORD(DuelData);
  FIELD(status, Text);           // the name of a DuelStatus
  FIELD(till_end, int32_t) = 0;  // seconds
  FIELD(till_start, int32_t) = 0;

  double InitTime = 0;  // when the times were set, by gameClock.real

  void Init();
  DuelStatus Status() const { return enumOf(status, DuelStatus::none); }
  // Returns whether the duel is running, or begins within the next 24 hours.
  bool IsOnStatus() const;
  int32_t TillStartTime() const { return SecondsLeft(till_start, InitTime); }
  int32_t TillEndTime() const { return SecondsLeft(till_end, InitTime); }
};

// The result of the clan's last duel.
struct DuelFinishedData {
  MEMBER_ENUM(FinishedStatus, none = 1, win, lose);
  RECORD(DuelFinishedData);
  FIELD(rating, int32_t) = 0;
  FIELD(victories, int32_t) = 0;
  FIELD(state, Text);  // the name of a FinishedStatus

  FinishedStatus Status() const { return enumOf(state, FinishedStatus::none); }
};

// How the clan did in the duel season that has just ended.
struct DuelSeasonFinishedData {
  RECORD(DuelSeasonFinishedData);
  FIELD(season_id, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(place, int32_t) = 0;
};

// The place of a clan in a past duel season.
struct DuelSeason {
  RECORD(DuelSeason);
  FIELD(season_id, int32_t) = 0;
  FIELD(date, Text);  // "2024-03-05"; a time may follow
  FIELD(place, int32_t) = 0;
  FIELD(cln_id, Text);
  FIELD(cln_name, Text);

  void SetClan(const Text& id, const Text& name);
};

// The result of the arena season that has just ended. If there is no new result, `season` is -1.
struct LastArenaSeason {
  RECORD(LastArenaSeason);
  FIELD(season, int32_t) = -1;
  FIELD(league, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(tickets, uint64_t) = 0;  // the reward

  List<Ptr<AwardItem>> Awards;  // the reward as an award, for the screens

  void Init();
  bool IsNew() const { return season >= 0; }
};

// A place that the player has reached in a leaderboard, and the reward for it.
struct TopWin {
  MEMBER_ENUM(TopBonusType, none, top_win, talent_point_add);
  RECORD(TopWin);
  FIELD(type_, Text);          // the name of a TopBonusType
  FIELD(keyword, Text);        // the leaderboard: the name of a TopType
  FIELD(place, int32_t) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(stars, uint64_t) = 0;
  FIELD(tickets, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(value, uint64_t) = 0;  // talent points, if the type is `talent_point_add`

  TopBonusType BonusType() const { return enumOf(type_, TopBonusType::none); }
  ::TopType TopType() const { return enumOf(keyword, ::TopType::none); }
  // Returns the rewards for this place, so that the player can see them. His totals already contain them.
  List<Ptr<AwardItem>> GetAwards() const;
};

// A piece of news about something that another player has achieved.
struct AnnounceData {
  RECORD(AnnounceData);
  FIELD(san_id, int32_t) = 0;      // the id of the announcement; not read
  FIELD(prf_id, Text);             // the other player
  FIELD(nick, Text);
  FIELD(keyword, Text);            // the kind of news, for example "camp_level"
  FIELD(value, Text);
  FIELD(skin, Text);
  FIELD(camp_level, int32_t) = 0;  // the campaign stage of the other player
};
