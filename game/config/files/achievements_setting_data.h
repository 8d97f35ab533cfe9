// The configuration file "achievements", and the local save "save_achievement" with how far the player is.
#pragma once
#include "game/config/files/achievement_group.h"
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// One achievement. It is reached several times, each time with a higher limit and more stars.
struct Achievement {
  RECORD(Achievement);
  FIELD(id, int) = 0;
  FIELD(group, Text);
  FIELD(state, Text);
  FIELD(limits, Text);                     // "5,20,50"
  FIELD(stars, Text);                      // "1,2,3"
  FIELD(name, Text);                       // for analytics
  FIELD(feat, Text);                       // what the server counts for it

  AchievementGroupType groupType = AchievementGroupType::battle;

  void Init();
  bool IsReady() const { return state == "on"; }
  int GetCount() const { return static_cast<int>(_limits.size()); }
  int GetLimit(int iteration) const;       // past the end the last one
  int GetStar(int iteration) const;

 private:
  List<int> _limits, _stars;
};

// A rank that the stars of achievements lead to.
struct AchRank {
  RECORD(AchRank);
  FIELD(rank, int) = 0;
  FIELD(stars, int) = 0;
  FIELD(coins_prcnt, int) = 0;

  void Add(const AchRank& other, int times = 1);
  uint64_t Coins(uint64_t winCoins) const; // what it pays, when a won battle pays so much
};

// The stars that a player has towards his next rank, and those that it needs.
struct AchRankProgress {
  int earned = 0, needed = 0;
};

struct AchievementsSettingData : SettingData<AchievementsSettingData> {
  RECORD(AchievementsSettingData);
  FIELD(achievements, List<Ptr<Achievement>>);
  FIELD(ach_ranks, List<Ptr<AchRank>>);

  Text FileName() const override { return "achievements"; }
  void OnLoaded() override;
  List<Ptr<Achievement>> GetGroupByType(AchievementGroupType type) const;
  Ptr<Achievement> GetById(int id) const;
  Ptr<AchRank> GetAchRank(int rank) const;                 // the last one up to this rank
  AchRank CalculateUsedAchRank(int rank) const;            // the sum of the ranks below this one
  AchRankProgress GetRankProgress(int rank, uint64_t allStars) const;
};

// How far a player is with an achievement.
struct AchDatum {
  RECORD(AchDatum);
  FIELD(ach_id, int) = 0;
  FIELD(iteration, int) = 0;               // how often it was reached
  FIELD(progress, int) = 0;
  FIELD(stars, int) = 0;                   // earned and not taken yet
  FIELD(isView, bool) = false;             // the player has seen it like this

  bool IsAward() const { return stars >= 1 && iteration > 0; }
  void Clear();
  Ptr<AchDatum> Clone() const { return make<AchDatum>(*this); }
};

// The achievements that purchases in the shop count for.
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
  FIELD(ach_data_indicator_progress, List<Ptr<AchDatum>>); // a copy that purchases of this session move on

  Text FileName() const override { return "save_achievement"; }
  void OnLoaded() override;
  Ptr<AchDatum> GetById(int id) const;
  bool HasStars() const;                   // that he had earned, and hasn't taken since
  void ResetView(int id);
  // Stores the list of an answer, unless it is stored already and no claim has changed it.
  void SetData(const List<Ptr<AchDatum>>& list, bool& isSaved);
  void Clear();

  // Each counts a purchase and tells whether an achievement has now been reached.
  bool ProgressByShop(int id, int count);
  bool ProgressByChest(ChestType type);
  bool ProgressByBooster(std::string_view keyword);
  bool ProgressByCoins(std::string_view key);
  bool ProgressByTokens(std::string_view key);
};
