// The battle pass, duels, the arena's last season, leaderboard rewards and announcements.
#pragma once
#include "game/core/item_data.h"
#include "game/player/timed_data.h"

// The player's progress in the battle pass.
struct Battlepass {
  RECORD(Battlepass);
  FIELD(level, int32_t) = 0;
  FIELD(win_cnt, int32_t) = 0;
  FIELD(advanced_buy, int32_t) = 0;
  FIELD(luxury_buy, int32_t) = 0;
  FIELD(free_col_id, Text);                // levels whose reward is taken, joined by ","
  FIELD(advanced_col_ids, Text);
  FIELD(luxury_col_ids, Text);

  List<int32_t> FreeLevels, AdvancedLevels, LuxuryLevels;

  void Init();
  bool HasAdvanced() const { return advanced_buy > 0; }
  bool HasLuxury() const { return luxury_buy > 0; }
  bool IsCollected(BattlePassType type, int32_t level) const;
  bool Owns(BattlePassType type) const;
  bool IsPending(BattlePassType type, int32_t level) const {
    return Owns(type) && !IsCollected(type, level);
  }      // reached or not
  bool HasAwards() const;                  // some reward waits to be taken
};

struct CurrentBattlepass {
  RECORD(CurrentBattlepass);
  FIELD(season_id, int32_t) = 0;
  FIELD(set_keyword, Text);
  FIELD(start_date, int32_t) = 0;
  FIELD(end_date, int32_t) = 0;
  FIELD(exp_stamp, int32_t) = 0;
  FIELD(template_, Text);

  void Init();
  TemplateType Template() const { return enumOf(template_, TemplateType::none); }
  int32_t ExpTime() const { return SecondsLeft(exp_stamp, _initTime); }

 private:
  double _initTime = 0;
};

ENUM(DuelStatus, none = 1, fin, run, new_);

// The duel between the player's clan and another.
struct DuelData {
  RECORD(DuelData);
  FIELD(status, Text);                     // a DuelStatus name
  FIELD(till_end, int32_t) = 0;
  FIELD(till_start, int32_t) = 0;

  double InitTime = 0;

  void Init();
  DuelStatus Status() const { return enumOf(status, DuelStatus::none); }
  bool IsOnStatus() const;                 // runs, or starts within a day
  int32_t TillStartTime() const { return SecondsLeft(till_start, InitTime); }
  int32_t TillEndTime() const { return SecondsLeft(till_end, InitTime); }
};

struct DuelFinishedData {
  MEMBER_ENUM(FinishedStatus, none = 1, win, lose);
  RECORD(DuelFinishedData);
  FIELD(rating, int32_t) = 0;
  FIELD(victories, int32_t) = 0;
  FIELD(state, Text);

  FinishedStatus Status() const { return enumOf(state, FinishedStatus::none); }
};

struct DuelSeasonFinishedData {
  RECORD(DuelSeasonFinishedData);
  FIELD(season_id, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(place, int32_t) = 0;
};

// A clan's place in a past duel season.
struct DuelSeason {
  RECORD(DuelSeason);
  FIELD(season_id, int32_t) = 0;
  FIELD(date, Text);                       // "2024-03-05", a time may follow
  FIELD(place, int32_t) = 0;
  FIELD(cln_id, Text);
  FIELD(cln_name, Text);

  void SetClan(const Text& id, const Text& name);
};

struct LastArenaSeason {
  RECORD(LastArenaSeason);
  FIELD(season, int32_t) = -1;
  FIELD(league, int32_t) = 0;
  FIELD(rating, int32_t) = 0;
  FIELD(tickets, uint64_t) = 0;

  List<Ptr<AwardItem>> Awards;

  void Init();
  bool IsNew() const { return season >= 0; }
};

// A leaderboard place with its reward.
struct TopWin {
  MEMBER_ENUM(TopBonusType, none, top_win, talent_point_add);
  RECORD(TopWin);
  FIELD(type_, Text);                      // a TopBonusType name
  FIELD(keyword, Text);                    // a TopType name
  FIELD(place, int32_t) = 0;
  FIELD(ruby, uint64_t) = 0;
  FIELD(stars, uint64_t) = 0;
  FIELD(tickets, uint64_t) = 0;
  FIELD(tal_pcs, uint64_t) = 0;
  FIELD(value, uint64_t) = 0;              // talent points of a talent_point_add

  TopBonusType BonusType() const { return enumOf(type_, TopBonusType::none); }
  ::TopType TopType() const { return enumOf(keyword, ::TopType::none); }
  List<Ptr<AwardItem>> GetAwards() const;
};

// News of another player's feat.
struct AnnounceData {
  RECORD(AnnounceData);
  FIELD(san_id, int32_t) = 0;
  FIELD(prf_id, Text);
  FIELD(nick, Text);
  FIELD(keyword, Text);                    // which kind of news
  FIELD(value, Text);
  FIELD(skin, Text);
  FIELD(camp_level, int32_t) = 0;
};
