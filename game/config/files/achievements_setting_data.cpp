#include "game/config/files/achievements_setting_data.h"

#include <algorithm>
#include <cmath>

#include "game/config/app_settings.h"
#include "game/core/find.h"
#include "game/core/next_after.h"
#include "game/core/string_extensions.h"

DESCRIBE(Achievement);
DESCRIBE(AchRank);
DESCRIBE(AchievementsSettingData);
DESCRIBE(AchDatum);
DESCRIBE(SaveAchievementSettingData);

namespace {
// Reads a list of numbers: "5,20,50". If the text is empty, returns a list with the number 0.
List<int> ReadNumbers(const Text& text) {
  List<int> numbers;
  for (const auto& part : StringExtensions::ToStrings(text, ',')) numbers.push_back(StringExtensions::ToInt(part));
  if (numbers.empty()) numbers.push_back(0);
  return numbers;
}

// The achievements that count purchases in the shop. The values are their ids in the configuration file.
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

// For each kind of goods, a map from the key of the goods to the achievement that counts their purchases.
using ShopAchievements = Map<Text, AchShopType>;
const ShopAchievements coinAchievements{
    {"1", AchShopType::coins_1}, {"2", AchShopType::coins_2}, {"3", AchShopType::coins_3}};
const ShopAchievements boosterAchievements{
    {"hammer", AchShopType::booster_hammer},   {"paint", AchShopType::booster_paint},
    {"aidkit", AchShopType::booster_aidkit},   {"shield", AchShopType::booster_shield},
    {"battery", AchShopType::booster_battery}, {"rage", AchShopType::booster_rage},
    {"clock", AchShopType::booster_clock}};
const ShopAchievements tokenAchievements{
    {"gadget_tokens_ads", AchShopType::ads_gadget_token}, {"equipment_tokens_ads", AchShopType::ads_equipment_token},
    {"gadget_tokens", AchShopType::token_gadget},         {"gadget_tokens_gold", AchShopType::token_gadget_gold},
    {"equipment_tokens", AchShopType::token_equipment},   {"equipment_tokens_gold", AchShopType::token_equipment_gold}};

// If one of the achievements counts purchases of the goods `key`, adds a purchase to its progress. Returns
// whether this has completed the achievement.
bool CountPurchase(SaveAchievementSettingData& save, const ShopAchievements& achievements, std::string_view key) {
  auto found = achievements.find(key);
  if (found == achievements.end()) return false;
  return save.ProgressByShop(static_cast<int>(found->second), 1);
}

// Converts a sum to int. A sum that is too large becomes the largest int, in case the server has sent very large
// numbers.
int Clamped(int64_t sum) { return static_cast<int>(std::clamp<int64_t>(sum, INT_MIN, INT_MAX)); }
}  // namespace

void Achievement::Init() {
  groupType = enumOf<AchievementGroupType>(group);
  _limits = ReadNumbers(limits);
  _stars = ReadNumbers(stars);
}

int Achievement::GetLimit(int iteration) const {
  return ListExtensions::GetByIndex(_limits, std::min(iteration, GetCount() - 1));
}
int Achievement::GetStar(int iteration) const { return ListExtensions::GetByIndex(_stars, iteration); }

void AchRank::Add(const AchRank& other, int times) {
  stars = Clamped(stars + int64_t{other.stars} * times);
  coins_prcnt = Clamped(coins_prcnt + int64_t{other.coins_prcnt} * times);
}

uint64_t AchRank::Coins(uint64_t winCoins) const {
  double coins = std::max(coins_prcnt, 0) * static_cast<double>(winCoins) / 100;
  return static_cast<uint64_t>(std::nearbyint(coins));
}

void AchievementsSettingData::OnLoaded() {
  for (const auto& achievement : achievements)
    if (achievement) achievement->Init();
}

List<Ptr<Achievement>> AchievementsSettingData::GetGroupByType(AchievementGroupType type) const {
  List<Ptr<Achievement>> group;
  for (const auto& achievement : achievements)
    if (achievement && achievement->groupType == type) group.push_back(achievement);
  return group;
}

Ptr<Achievement> AchievementsSettingData::GetById(int id) const {
  return FindFirst(achievements, &Achievement::id, id);
}

// Returns the row of the table that is valid for this rank. One row can be valid for several ranks.
Ptr<AchRank> AchievementsSettingData::GetAchRank(int rank) const {
  Ptr<AchRank> last;
  for (const auto& row : ach_ranks)
    if (row && row->rank <= rank) last = row;
  return last;
}

// Adds up the stars and the rewards of all ranks below `rank`. A row of the table can be valid for thousands of
// ranks, so this function adds row by row, and not rank by rank.
AchRank AchievementsSettingData::CalculateUsedAchRank(int rank) const {
  AchRank sum;
  int firstRank = 1;
  while (firstRank < rank) {
    int endRank = std::min(NextRankWithRow(firstRank), rank);
    int rankCount = endRank - firstRank;

    auto row = GetAchRank(firstRank);
    if (row) sum.Add(*row, rankCount);
    firstRank = endRank;
  }
  return sum;
}

// Returns the first rank after `rank` that has a row of its own in the table. Returns the highest int
// if there is none.
int AchievementsSettingData::NextRankWithRow(int rank) const {
  int next = INT_MAX;
  for (const auto& row : ach_ranks) {
    if (row && row->rank > rank) next = std::min(next, row->rank);
  }
  return next;
}

AchRankProgress AchievementsSettingData::GetRankProgress(int rank, uint64_t allStars) const {
  int nextRank = NextAfter(rank);
  auto next = GetAchRank(nextRank);

  // Each rank that the player has reached has used up some of his stars. The remaining stars count towards the next
  // rank.
  int64_t usedStars = CalculateUsedAchRank(nextRank).stars;
  int64_t starsEver = static_cast<int>(allStars);  // the ranks count their stars as int, too
  return {.earned = Clamped(starsEver - usedStars), .needed = next ? next->stars : 0};
}

void AchDatum::Clear() {
  stars = 0;
  isView = false;
}

// Copies the progress of the achievements that the server has sent. Some achievements count purchases. The client
// adds new purchases to this copy by itself, until the server sends the progress again.
void SaveAchievementSettingData::OnLoaded() {
  std::erase(ach_data, nullptr);
  ach_data_indicator_progress.clear();
  for (const auto& datum : ach_data) ach_data_indicator_progress.push_back(datum->Clone());
}

Ptr<AchDatum> SaveAchievementSettingData::GetById(int id) const { return FindFirst(ach_data, &AchDatum::ach_id, id); }

// Returns whether the player has reached an achievement but hasn't claimed its stars yet. Achievements that are
// switched off in the configuration don't count.
bool SaveAchievementSettingData::HasStars() const {
  for (const auto& datum : ach_data) {
    bool hasUnclaimedStars = datum->IsAward();
    if (!hasUnclaimedStars) continue;

    auto achievement = AppSettings::Achievements()->GetById(datum->ach_id);
    bool isSwitchedOn = achievement && achievement->IsReady();
    if (isSwitchedOn) return true;
  }
  return false;
}

void SaveAchievementSettingData::ResetView(int id) {
  auto datum = GetById(id);
  if (datum) datum->isView = false;
}

void SaveAchievementSettingData::SetData(const List<Ptr<AchDatum>>& list, bool& isSaved) {
  bool isUnchanged = isSaved && list == ach_data;
  if (isUnchanged) return;

  isSaved = true;
  ach_data = list;
  OnLoaded();
  SaveToFile();
}

void SaveAchievementSettingData::Clear() {
  ach_data.clear();
  ach_data_indicator_progress.clear();
  SaveToFile();
}

// Counts purchases for an achievement such as "buy 5 hammers". Returns whether the player has now bought enough.
// The client counts by itself, so that the red dot appears before the server sends the new progress.
bool SaveAchievementSettingData::ProgressByShop(int id, int count) {
  auto achievement = AppSettings::Achievements()->GetById(id);
  bool isSwitchedOn = achievement && achievement->IsReady();
  if (!isSwitchedOn) return false;

  auto datum = OwnProgress(id);
  int reachedGoals = datum->iteration;
  bool hasReachedAllGoals = reachedGoals >= achievement->GetCount();
  if (hasReachedAllGoals) return false;

  datum->progress += count;
  int nextGoal = achievement->GetLimit(reachedGoals);
  return datum->progress >= nextGoal;
}

// Returns the progress that the client counts by itself. If there is none for this achievement, it starts at 0.
Ptr<AchDatum> SaveAchievementSettingData::OwnProgress(int id) {
  auto datum = FindFirst(ach_data_indicator_progress, &AchDatum::ach_id, id);
  if (datum) return datum;

  auto newDatum = make<AchDatum>();
  newDatum->ach_id = id;
  ach_data_indicator_progress.push_back(newDatum);
  return newDatum;
}

bool SaveAchievementSettingData::ProgressByChest(ChestType type) {
  switch (type) {
    case ChestType::ruby_gadget: return ProgressByShop(static_cast<int>(AchShopType::chest_gadget), 1);
    case ChestType::ruby_equipment: return ProgressByShop(static_cast<int>(AchShopType::chest_equipment), 1);
    case ChestType::advert: return ProgressByShop(static_cast<int>(AchShopType::ads_chest), 1);
    default: return false;
  }
}

bool SaveAchievementSettingData::ProgressByBooster(std::string_view keyword) {
  return CountPurchase(*this, boosterAchievements, keyword);
}
bool SaveAchievementSettingData::ProgressByCoins(std::string_view key) {
  return CountPurchase(*this, coinAchievements, key);
}
bool SaveAchievementSettingData::ProgressByTokens(std::string_view key) {
  return CountPurchase(*this, tokenAchievements, key);
}
