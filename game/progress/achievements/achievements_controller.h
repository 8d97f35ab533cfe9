// Controls the achievements. An achievement has several goals, and the player gets stars for each goal. The stars
// raise his rank. Each rank gives coins and a talent point. This class fills AchievementsPage and claims the
// stars and rewards.
#pragma once
#include <functional>

#include "engine/task/task.h"

class AchievementsPage;
struct AchievementPack;
struct MainPack;

class AchievementsController : public Object {
 public:
  using Done = std::function<void()>;

  // Shows the achievements of a player in the page. `complete` doesn't run if the request has failed.
  void Open(const Ptr<MainPack>& main, AchievementsPage& page, const Done& complete);

  // Only the buttons of the page call these. Open() connects them.
  Task<> OnClickClaimStars(int id, std::function<void(int id, int stars)> complete);
  Task<> OnClickClaimAllStar(Done complete);
  Task<> OnClickClaimReward(std::function<void(uint64_t coins, uint64_t talents)> complete);

 private:
  Task<> Fill(Ptr<MainPack> main, Ref<AchievementsPage> page, Done complete);
  Task<> Refresh(Ptr<MainPack> main, Ref<AchievementsPage> page);
  void ShowOwn(const Ptr<MainPack>& main, AchievementsPage& page, const Ptr<AchievementPack>& answer);
  void SetClaims(AchievementsPage& page);
  void ReportClaim(int id, int stars) const;
  void ReportClaimAll() const;

  // The state of the player on this device, even if the page shows another player.
  Ptr<MainPack> _main;
  Ptr<AchievementPack> _achievementData;
};
