// Achievements: goals that are reached several times. Each time brings stars to claim, stars raise the player's rank,
// and every rank pays coins and a talent point.
#pragma once
#include <functional>

#include "engine/task/task.h"

class AchievementsPage;
struct AchievementPack;
struct MainPack;

class AchievementsController : public Object {
 public:
  using Done = std::function<void()>;

  // Fills the hero sheet's page of achievements for this player. `complete` doesn't run without an answer.
  void Open(const Ptr<MainPack>& main, AchievementsPage& page, const Done& complete);

  Task<> OnClickClaimStars(int id, std::function<void(int id, int stars)> complete);
  Task<> OnClickClaimAllStar(Done complete);
  Task<> OnClickClaimReward(std::function<void(uint64_t coins, uint64_t talents)> complete);

 private:
  Task<> Fill(Ptr<MainPack> main, Ref<AchievementsPage> page, Done complete, bool isSilent = false);
  void SetClaims(AchievementsPage& page);
  void ReportClaimAll() const;

  // The player's own, also while he looks at somebody else's.
  Ptr<MainPack> _main;
  Ptr<AchievementPack> _achievementData;
};
