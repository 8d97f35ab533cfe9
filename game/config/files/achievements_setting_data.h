// The configuration file "achievements" with all achievements, and the local save "save_achievement" with the
// player's progress.
#pragma once
#include "game/config/files/achievement_group.h"
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// One achievement. The player can reach it several times. Each time, called an iteration, asks for more and gives
// more stars.
struct Achievement {
  RECORD(Achievement);
  FIELD(id, int) = 0;
  FIELD(group, Text);
  FIELD(state, Text);                     // "on" or "off"
  FIELD(limits, Text);                    // what each iteration asks for, for instance won battles: "5,20,50"
  FIELD(stars, Text);                     // the stars for each iteration: "1,2,3"
  FIELD(name, Text);                      // the name in analytics
  FIELD(feat, Text);                      // what the server counts: "win"

  AchievementGroupType groupType = AchievementGroupType::battle;  // set by Init

  void Init();                            // reads the texts above
  bool IsReady() const { return state == "on"; }
  int GetCount() const { return static_cast<int>(_limits.size()); }  // the number of iterations
  int GetLimit(int iteration) const;      // from 0; after the last iteration, the last limit
  int GetStar(int iteration) const;       // from 0

 private:
  List<int> _limits, _stars;
};

// A row in the table of ranks, which the player reaches by earning stars. The row is also valid for the ranks after
// it, up to the next row.
struct AchRank {
  RECORD(AchRank);
  FIELD(rank, int) = 0;
  FIELD(stars, int) = 0;                  // the stars that the rank costs
  FIELD(coins_prcnt, int) = 0;            // the reward, in per cent of the coins for a won battle

  void Add(const AchRank& other, int times = 1);  // adds the stars and per cent of `other`
  uint64_t Coins(uint64_t winCoins) const;        // the reward, if a won battle gives `winCoins`
};

// The stars that the player has for the next rank, and the stars that it costs.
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
  Ptr<AchRank> GetAchRank(int rank) const;       // the row that holds for this rank
  AchRank CalculateUsedAchRank(int rank) const;  // the sum of all ranks below this one
  // `rank`: the rank that the player has. `allStars`: the stars that the player has ever earned.
  AchRankProgress GetRankProgress(int rank, uint64_t allStars) const;
};

// The player's progress with an achievement.
struct AchDatum {
  RECORD(AchDatum);
  FIELD(ach_id, int) = 0;
  FIELD(iteration, int) = 0;              // how often the achievement was reached
  FIELD(progress, int) = 0;               // towards the next limit
  FIELD(stars, int) = 0;                  // earned stars that the player hasn't claimed yet
  FIELD(isView, bool) = false;            // the player has seen this progress

  bool IsAward() const { return stars >= 1 && iteration > 0; }
  void Clear();                           // after the player has claimed the stars
  Ptr<AchDatum> Clone() const { return make<AchDatum>(*this); }
};

// The ids of the achievements for purchases in the shop.
enum class AchShopType {
  coins_1 = 133,
  coins_2,
  coins_3,
  booster_hammer = 139,
  booster_paint,
  booster_aidkit,
  booster_shield,
  booster_battery,
  booster_rage,
  booster_clock,
  chest_gadget,
  chest_equipment,
  ads_chest = 162,
  ads_gadget_token = 164,
  ads_equipment_token,
  token_gadget,
  token_gadget_gold,
  token_equipment,
  token_equipment_gold
};

struct SaveAchievementSettingData : SettingData<SaveAchievementSettingData> {
  RECORD(SaveAchievementSettingData);
  FIELD(ach_data, List<Ptr<AchDatum>>);
  // A copy of ach_data. Purchases are added here at once, so that the red dot needn't wait for the server's answer.
  FIELD(ach_data_indicator_progress, List<Ptr<AchDatum>>);

  Text FileName() const override { return "save_achievement"; }
  void OnLoaded() override;
  Ptr<AchDatum> GetById(int id) const;
  bool HasStars() const;                  // whether the player can claim stars
  void ResetView(int id);
  // Saves the list that the server has sent. `isSaved` is the caller's flag that this list was saved before.
  // Nothing is written if it was, and if it still is the current one. The flag is true afterwards.
  void SetData(const List<Ptr<AchDatum>>& list, bool& isSaved);
  void Clear();

  // These count a purchase. They return whether an achievement is reached now.
  bool ProgressByShop(int id, int count);
  bool ProgressByChest(ChestType type);
  bool ProgressByBooster(std::string_view keyword);
  bool ProgressByCoins(std::string_view key);
  bool ProgressByTokens(std::string_view key);
};
