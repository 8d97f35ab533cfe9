// Two files: the configuration file "achievements" lists all achievements, and the local save "save_achievement"
// stores the player's progress.
//
//   auto achievement = AppSettings::Achievements()->GetById(id);      // its goals and rewards
//   auto progress = AppSettings::AchievementSave()->GetById(id);      // how far the player has come; may be null
#pragma once
#include "game/config/files/achievement_group.h"
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// An achievement, for example "win battles". It has several goals, called iterations: 5 wins, then 20, then 50.
// Each iteration gives more stars.
struct Achievement {
  RECORD(Achievement);
  FIELD(id, int) = 0;
  FIELD(group, Text);
  FIELD(state, Text);                     // "on" or "off"
  FIELD(limits, Text);                    // the total for each iteration, for instance of won battles: "5,20,50"
  FIELD(stars, Text);                     // the stars for each iteration: "1,2,3"
  FIELD(name, Text);                      // the name in analytics
  FIELD(feat, Text);                      // what the server counts: "win"

  AchievementGroupType groupType = AchievementGroupType::battle;  // set by Init, when the file is loaded

  void Init();                            // reads the texts above
  bool IsReady() const { return state == "on"; }
  int GetCount() const { return static_cast<int>(_limits.size()); }  // the number of iterations
  int GetLimit(int iteration) const;      // from 0; after the last iteration, the last limit
  int GetStar(int iteration) const;       // from 0

 private:
  List<int> _limits, _stars;
};

// A row in the table of ranks. The player reaches ranks by earning stars. The table doesn't have a row for each
// rank: with rows for ranks 1 and 10, the first row is valid for ranks 1 to 9.
struct AchRank {
  RECORD(AchRank);
  FIELD(rank, int) = 0;
  FIELD(stars, int) = 0;                  // the stars that lead from the rank before to this one
  FIELD(coins_prcnt, int) = 0;            // the reward, in per cent of the coins for a won battle

  void Add(const AchRank& other, int times = 1);  // adds the stars and per cent of `other`, `times` times
  uint64_t Coins(uint64_t winCoins) const;        // the reward, if a won battle gives `winCoins`
};

// The progress towards the next rank: how many stars the player has earned for it, and how many it costs.
struct AchRankProgress {
  int earned = 0;
  int needed = 0;
};

struct AchievementsSettingData : SettingData<AchievementsSettingData> {
  RECORD(AchievementsSettingData);
  FIELD(achievements, List<Ptr<Achievement>>);
  FIELD(ach_ranks, List<Ptr<AchRank>>);

  Text FileName() const override { return "achievements"; }
  void OnLoaded() override;
  List<Ptr<Achievement>> GetGroupByType(AchievementGroupType type) const;
  Ptr<Achievement> GetById(int id) const;
  Ptr<AchRank> GetAchRank(int rank) const;       // the row that is valid for this rank
  AchRank CalculateUsedAchRank(int rank) const;  // the stars and rewards of all ranks below this one, added up
  // Returns the progress towards the next rank. `rank` is the player's current rank, and `allStars` are all stars
  // that the player has ever earned.
  AchRankProgress GetRankProgress(int rank, uint64_t allStars) const;

 private:
  int NextRankWithRow(int rank) const;
};

// The player's progress with an achievement.
struct AchDatum {
  RECORD(AchDatum);
  FIELD(ach_id, int) = 0;
  FIELD(iteration, int) = 0;              // how many iterations the player has reached
  FIELD(progress, int) = 0;               // the total up to now; a new iteration doesn't set it back to 0
  FIELD(stars, int) = 0;                  // earned stars that the player hasn't claimed yet
  FIELD(isView, bool) = false;            // the player has seen this progress

  bool IsAward() const { return stars >= 1 && iteration > 0; }
  void Clear();                           // after the player has claimed the stars
  Ptr<AchDatum> Clone() const { return make<AchDatum>(*this); }
};

struct SaveAchievementSettingData : SettingData<SaveAchievementSettingData> {
  RECORD(SaveAchievementSettingData);
  FIELD(ach_data, List<Ptr<AchDatum>>);   // the progress that the server has sent
  // The progress in `ach_data` plus the player's latest purchases, which the ProgressBy… functions add. So the red
  // dot for a reached achievement can appear before the server has sent the new progress.
  FIELD(ach_data_indicator_progress, List<Ptr<AchDatum>>);

  Text FileName() const override { return "save_achievement"; }
  void OnLoaded() override;
  Ptr<AchDatum> GetById(int id) const;
  bool HasStars() const;                  // whether the player can claim stars
  void ResetView(int id);                 // marks the progress with this achievement as not seen
  // Stores the list of progress that the server has sent, and saves it on the device. `isSaved` belongs to the
  // list: this function sets it to true, and does nothing if the same list comes again. If you change an entry of
  // the list, set `isSaved` to false, so that the next call saves the list again.
  void SetData(const List<Ptr<AchDatum>>& list, bool& isSaved);
  void Clear();

  // Count a purchase in the shop, and return whether it has completed an achievement. The parameter tells what the
  // player has bought.
  bool ProgressByChest(ChestType type);
  bool ProgressByBooster(std::string_view keyword);  // "hammer"
  bool ProgressByCoins(std::string_view key);        // "1", "2" or "3" for the small, middle and large bundle
  bool ProgressByTokens(std::string_view key);       // "gadget_tokens", or "gadget_tokens_ads" for an advertisement
  // Counts a purchase of `count` pieces for the achievement `id`, and returns whether this has completed it.
  bool ProgressByShop(int id, int count);

 private:
  Ptr<AchDatum> OwnProgress(int id);
};
