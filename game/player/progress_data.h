// Records of the player's progress outside battles: talents, jewelry collections, gloves, banners, artifacts,
// achievements and the campaign. They are fields of MainPack:
//
//   uint64_t stars = main.ach_info->stars;
#pragma once
#include "engine/core/type.h"
#include "game/core/enums.h"

constexpr int mostStars = 3;  // the highest level of gloves and banners

// A talent that the player has upgraded.
struct TalentItemData {
  int32_t id = 0;
  int32_t level = 0;
  Text type;  // the EquipmentType that the player has chosen for the talent; only some talents have a choice

  TalentItemData(int32_t id, int32_t level, Text type) : id(id), level(level), type(std::move(type)) {}
  // Reads a text "id:level:type", for example "7:2:helmet". If one of the three parts is missing, all fields keep
  // their default values.
  explicit TalentItemData(const Text& text);
};

// All talents that the player has upgraded.
struct TalentData {
  List<Ptr<TalentItemData>> talentItems;

  TalentData() = default;
  // Reads a list of talents, each with its id, level and type: "7:2:helmet,9:1:". The type can be empty.
  explicit TalentData(const Text& text);

  // Returns the talent with this id. Returns null if the player doesn't have it, or if the configuration has
  // switched it off.
  Ptr<TalentItemData> GetTalentData(int32_t id) const;
  // Sets the level of a talent to `progress`, and adds the talent if the player doesn't have it yet. `type` is
  // only used for a talent that is added.
  void SetTalentProgress(int32_t id, int32_t progress, const Text& type);
};

// A jewelry collection, and the pieces that the player has found so far.
struct Collection {
  static constexpr size_t pieceCount = 5;

  RECORD(Collection);
  FIELD(keyword, Text);
  FIELD(level, int32_t) = 0;  // how often the player has completed the collection
  FIELD(keys, List<Text>);    // the pieces: "ring1", "necklace"

  bool HasKey(const Text& key) const { return keys.has(key); }
  bool IsComplete() const { return keys.size() == pieceCount; }
};

// A pair of gloves. The player owns it if its level is above 0.
struct GlovesData {
  RECORD(GlovesData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;  // its stars, up to mostStars

  GlovesData() = default;
  explicit GlovesData(int32_t id) : id(id) {}
  int32_t NextLevel() const { return lvl + 1; }
};

// A battle banner. The player owns it if its level is above 0.
struct BannerData {
  RECORD(BannerData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;  // its stars, up to mostStars
};

struct ArtifactsData {
  RECORD(ArtifactsData);
  FIELD(id, int32_t) = 0;
  FIELD(lvl, int32_t) = 0;
  FIELD(val, int32_t) = 0;  // the artifact pieces that the player has collected for the next level

  // Returns the next level of the artifact, but never more than the highest level.
  int32_t NextLevel() const;
  bool HasHighestLevel() const;
};

// The jewelry chest of the shop.
struct JewelryBoxData {
  RECORD(JewelryBoxData);
  FIELD(free_open, int32_t) = 0;    // how many chests the player can open for free
  FIELD(ads_day_cnt, int32_t) = 0;  // chests opened for a video today
  FIELD(legendary_parts, uint64_t) = 0;  // the player's pieces of legendary jewels
};

// The stars that the player has earned with achievements, and the rewards for these stars.
struct AchInfo {
  RECORD(AchInfo);
  FIELD(rank, int32_t) = 0;
  FIELD(stars, uint64_t) = 0;
  FIELD(claim_coins, uint64_t) = 0;    // earned, but not claimed yet
  FIELD(claim_tal_pts, uint64_t) = 0;  // the same, in talent points
  FIELD(win_coins, uint64_t) = 0;      // the coins for a won battle; see AchRank::Coins
};

// The campaign chapter that the player has reached. All stages of a chapter are at the same location.
struct CampaignData {
  RECORD(CampaignData);
  FIELD(location, Text);
  FIELD(is_boss, bool) = false;    // the next opponent is the boss of the chapter
  FIELD(first_camp, int32_t) = 0;  // the chapter's first and last stage, as values of Profile::level
  FIELD(last_camp, int32_t) = 0;
  FIELD(next_location, Text);      // the location of the next chapter

  int32_t StepCount() const { return last_camp - first_camp + 1; }
  // Returns how many stages of the chapter the player has won. `level` is his Profile::level.
  int32_t WonStages(int32_t level) const { return std::max(level - first_camp, 0); }
};
