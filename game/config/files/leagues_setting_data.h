// The configuration file "leagues". The arena has several leagues, and each league has several steps. When the
// player's rating is high enough, the player reaches the next step and gets an award.
//
//   auto next = AppSettings::Leagues()->GetByRating(main.profile->rating);      // the step that comes next
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// One step of a league, with its award. Some names call a step an award or a league, for example `IndexAward` and
// `BeforeLeague`.
struct LeagueData {
  RECORD(LeagueData);
  FIELD(id, Text);                        // the league and the step in it, both from 1: "2_1"
  FIELD(keyword, Text);                   // the league's name: "breeze"
  FIELD(rating_win, int) = 0;             // the rating for a win, 25
  FIELD(rating_lose, int) = 0;            // the rating for a defeat, -10
  FIELD(opp_min_level, int) = 0;          // the levels of the rivals
  FIELD(opp_max_level, int) = 0;
  FIELD(rating_need, int) = 0;            // the rating that reaches this step
  FIELD(award_key, Text);                 // an AwardType name
  FIELD(award_value, Text);               // "500"; for a booster or a chest, which one: "hammer:2", "arena:1"

  // These fields aren't in the file. LeaguesSettingData::OnLoaded sets them.
  Ptr<LeagueData> BeforeLeague;           // the previous step; null for the first one
  int IdLeague = -1;                      // the league, from 1
  int IndexAward = -1;                    // the step in the league, from 1
  bool IsLastAward = false;               // this is the last step of its league
  bool IsLastItem = false;                // this is the last step of all
  uint64_t AwardCount = 0;
  ::BoosterType BoosterType = ::BoosterType::none;
  ::ChestType ChestType = ::ChestType::none;

  void Init(const Ptr<LeagueData>& before);
  ::AwardType AwardType() const { return enumOf<::AwardType>(award_key); }
  bool IsNewLeague() const { return IndexAward == 1; }
  bool IsAwardDinamic() const { return AwardType() != ::AwardType::ruby; }  // the server decides the amount

 private:
  void ReadAward();
};

struct LeaguesSettingData : SettingData<LeaguesSettingData> {
  RECORD(LeaguesSettingData);
  FIELD(items, List<Ptr<LeagueData>>);    // all steps, by rating

  Map<int, Ptr<LeagueData>> leagues;      // the first step of each league

  Text FileName() const override { return "leagues"; }
  void OnLoaded() override;

  // Returns the step that a player with this rating will reach next. If there is none, returns the last step of
  // the last league.
  Ptr<LeagueData> GetByRating(int rating) const;
  // Returns the keyword of the league in which a player with this rating is, for example "breeze". Returns "" if
  // the player has completed all leagues.
  Text GetKeywordByRating(int rating) const;
  // Returns the step that a player with this rating will reach next, if this step begins a new league. Otherwise
  // returns null.
  Ptr<LeagueData> GetNextLeague(int rating) const;
  // Returns the first step of a league. Leagues are numbered from 1.
  Ptr<LeagueData> GetById(int league) const;
  // Returns a step by its id, such as "2_1".
  Ptr<LeagueData> GetById(std::string_view id) const;
};
