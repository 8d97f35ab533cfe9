// The configuration file "leagues": the steps of the arena leagues, by rating.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

struct LeagueData {
  RECORD(LeagueData);
  FIELD(id, Text);                         // "2_1": the league and the step in it
  FIELD(keyword, Text);
  FIELD(rating_win, int) = 0;
  FIELD(rating_lose, int) = 0;
  FIELD(opp_min_level, int) = 0;
  FIELD(opp_max_level, int) = 0;
  FIELD(rating_need, int) = 0;
  FIELD(award_key, Text);
  FIELD(award_value, Text);                // "500", "hammer:2", "arena:1"

  Ptr<LeagueData> BeforeLeague;            // the step below
  int IdLeague = -1;
  int IndexAward = -1;
  bool IsLastAward = false;                // the last step before the next league
  bool IsLastItem = false;                 // the highest step of all
  uint64_t AwardCount = 0;
  ::BoosterType BoosterType = ::BoosterType::none;
  ::ChestType ChestType = ::ChestType::none;

  void Init(const Ptr<LeagueData>& before);
  ::AwardType AwardType() const { return enumOf<::AwardType>(award_key); }
  bool IsNewLeague() const { return IndexAward == 1; }
  bool IsAwardDinamic() const { return AwardType() != ::AwardType::ruby; }
};

struct LeaguesSettingData : SettingData<LeaguesSettingData> {
  RECORD(LeaguesSettingData);
  FIELD(items, List<Ptr<LeagueData>>);

  Map<int, Ptr<LeagueData>> leagues;       // the first step of each league

  Text FileName() const override { return "leagues"; }
  void OnLoaded() override;

  Ptr<LeagueData> GetByRating(int rating) const;           // the step still to reach; at the top the last one
  Text GetKeywordByRating(int rating) const;               // of the league that this rating stands in
  Ptr<LeagueData> GetById(int league) const;
  Ptr<LeagueData> GetById(std::string_view id) const;
  Ptr<LeagueData> GetNextLeague(int rating) const;         // when the next step opens a league
};
