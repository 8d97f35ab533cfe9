#include "game/progress/achievements/achievement_requests.h"

#include <algorithm>
#include <tuple>

DESCRIBE(AchievementPost);
DESCRIBE(AchievementPack);
DESCRIBE(AchievementClaimRewardPack);

void AchievementPack::Init() {
  std::erase(ach_data, nullptr);
  _ach_data.clear();
  for (const auto& datum : ach_data) _ach_data[datum->ach_id] = datum;
}

bool AchievementPack::TellsTheSame(const AchievementPack& other) const {
  return std::ranges::equal(ach_data, other.ach_data, [](const auto& one, const auto& two) {
    return std::tie(one->ach_id, one->iteration, one->progress, one->stars) ==
           std::tie(two->ach_id, two->iteration, two->progress, two->stars);
  });
}

int AchievementPack::CountReached() const {
  int count = 0;
  for (const auto& datum : ach_data) count += datum->iteration;
  return count;
}

Ptr<AchDatum> AchievementPack::GetAchDataById(int id) const {
  return _ach_data.contains(id) ? _ach_data.at(id) : nullptr;
}

void AchievementPack::SetFromAchievementClaimStars(int id) {
  if (auto datum = GetAchDataById(id)) datum->Clear();
  IsSavedAchDatum = false;
}

void AchievementPack::SetFromAchievementAllClaimStars() {
  for (const auto& datum : ach_data)
    if (datum->stars > 0) datum->Clear();
  IsSavedAchDatum = false;
}
