// What the hero and his collections have reached: talents, gloves, banners, artifacts, collections, achievements.
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

constexpr int mostStars = 3;               // of gloves and banners

struct TalentItemData {
  int32_t id = 0;
  int32_t level = 0;
  Text type;

  TalentItemData(int32_t id, int32_t level, Text type) : id(id), level(level), type(std::move(type)) {}
  explicit TalentItemData(const Text& text);    // "7:2:helmet"; with fewer than three parts an empty one
};

// The talents that the player has upgraded.
struct TalentData {
  using TalentItemData = ::TalentItemData;
  List<Ptr<TalentItemData>> talentItems;

  TalentData() = default;
  explicit TalentData(const Text& text);        // entries joined by ","

  Ptr<TalentItemData> GetTalentData(int32_t id) const;   // none for a talent that isn't switched on
  void SetTalentProgress(int32_t id, int32_t progress, const Text& type);
};

// A jewelry collection and the pieces found so far.
struct Collection {
  RECORD(Collection);
  FIELD(keyword, Text);
  FIELD(level, int32_t) = 0;
  FIELD(keys, List<Text>);

  bool HasKey(const Text& key) const { return keys.has(key); }
  bool IsComplete() const { return keys.size() == 5; }
};

struct GlovesData {
  RECORD(GlovesData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;

  GlovesData() = default;
  explicit GlovesData(int32_t id) : id(id) {}
  int32_t NextLevel() const { return lvl + 1; }
};

// A battle banner; owned when its level is above 0.
struct BannerData {
  RECORD(BannerData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;
};

struct ArtifactsData {
  RECORD(ArtifactsData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;
  FIELD(val, int32_t) = 0;                 // progress toward the next level

  int32_t NextLevel() const;               // at most the highest one
};

struct JewelryBoxData {
  RECORD(JewelryBoxData);
  FIELD(free_open, int32_t) = 0;
  FIELD(ads_day_cnt, int32_t) = 0;
  FIELD(legendary_parts, uint64_t) = 0;
};

// Achievement stars, and what they have earned and the player hasn't taken yet.
struct AchInfo {
  RECORD(AchInfo);
  FIELD(rank, int32_t) = 0;
  FIELD(stars, uint64_t) = 0;
  FIELD(claim_coins, uint64_t) = 0;
  FIELD(claim_tal_pts, uint64_t) = 0;
  FIELD(win_coins, uint64_t) = 0;
};

// Where the player stands in the campaign.
struct CampaignData {
  RECORD(CampaignData);
  FIELD(location, Text);
  FIELD(is_boss, bool) = false;
  FIELD(first_camp, int32_t) = 0;
  FIELD(last_camp, int32_t) = 0;
  FIELD(next_location, Text);

  int32_t StepCount() const { return last_camp - first_camp + 1; }
};
