/*
 * Keeps the received achievements as a list and as an index by id. Both point to the same records,
 * so clearing a record found by its id changes the list, too. Init() builds the index and must run
 * before any lookup.
 */
#include "game/progress/achievements/achievement_requests.h"

#include <algorithm>
#include <tuple>

DESCRIBE(AchievementPost);
DESCRIBE(AchievementPack);
DESCRIBE(AchievementClaimRewardPack);

void AchievementPack::Init() {
  // The other methods use the entries without a null check.
  std::erase(ach_data, nullptr);
  _ach_data.clear();
  for (const auto& datum : ach_data) _ach_data[datum->ach_id] = datum;
}

bool AchievementPack::IsSameAs(const AchievementPack& other) const {
  auto fieldsOf = [](const Ptr<AchDatum>& datum) {
    return std::tuple(datum->ach_id, datum->iteration, datum->progress, datum->stars);
  };
  // The order counts: the same records in another order are not equal.
  return std::ranges::equal(ach_data, other.ach_data, {}, fieldsOf, fieldsOf);
}

int AchievementPack::CountReached() const {
  int count = 0;
  for (const auto& datum : ach_data) count += datum->iteration;
  return count;
}

Ptr<AchDatum> AchievementPack::GetAchDataById(int id) const {
  auto found = _ach_data.find(id);
  return found == _ach_data.end() ? nullptr : found->second;
}

void AchievementPack::SetFromAchievementClaimStars(int id) {
  if (auto datum = GetAchDataById(id)) datum->Clear();
  IsSavedAchDatum = false;
}

void AchievementPack::SetFromAchievementAllClaimStars() {
  for (const auto& datum : ach_data) {
    if (datum->stars > 0) datum->Clear();
  }
  IsSavedAchDatum = false;
}
