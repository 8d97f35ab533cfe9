// The requests of achievements, and AchievementPack, which contains a player's progress. AchievementsController
// sends them:
//
//   auto progress = co_await AchievementSendServerData::Request(make<AchievementPost>());
//   auto answer = co_await AchievementClaimAllStarServerData::Request();
//
// The records of the two requests that claim stars are in progress_answers.h, because progress_merges.h needs
// them, too.
#pragma once
#include "game/config/files/achievements_setting_data.h"
#include "game/net/server_data.h"
#include "game/progress/progress_answers.h"

struct AchievementPost {
  RECORD(AchievementPost);
  FIELD(id, Text);                         // the id of another player; empty for the player's own achievements
};

// A player's progress in the achievements that he has begun.
struct AchievementPack : ReceiveData {
  RECORD(AchievementPack, ReceiveData);
  FIELD(ach_data, List<Ptr<AchDatum>>);

  bool IsSavedAchDatum = true;  // false if a claim has changed the record since it was saved on the device

  void Init();
  bool IsSameAs(const AchievementPack& other) const;
  int CountReached() const;                // the number of goals that the player has reached in all achievements
  Ptr<AchDatum> GetAchDataById(int id) const;

  // Call these functions after a claim. They reset the stars that the player can claim, of one achievement or of
  // all.
  void SetFromAchievementClaimStars(int id);
  void SetFromAchievementAllClaimStars();

 private:
  Map<int, Ptr<AchDatum>> _ach_data;
};

class AchievementSendServerData : public Query<AchievementSendServerData, AchievementPack, AchievementPost> {
 public:
  Text Url() const override { return "/hero/achievements"; }
  void PostReceive(AchievementPack& answer) override { answer.Init(); }
};

class AchievementClaimStarSendServerData
    : public Mutation<AchievementClaimStarSendServerData, AchievementClaimStarPack, AchievementClaimStarPost> {
 public:
  Text Url() const override { return "/hero/claim_ach_stars"; }
};

class AchievementClaimAllStarServerData
    : public Mutation<AchievementClaimAllStarServerData, AchievementClaimAllStarPack> {
 public:
  Text Url() const override { return "/hero/claim_all_ach_stars"; }
};

struct AchievementClaimRewardPack : ReceiveData {
  RECORD(AchievementClaimRewardPack, ReceiveData);
  FIELD(done, bool) = false;               // false if there was nothing to claim
};
// The stars of achievements raise the player's rank. This request claims the coins and talent points for all ranks
// that he has reached since the last claim. The answer doesn't contain them, because the client knows them already:
// they are in MainPack::ach_info.
class AchievementClaimRewardServerData : public Mutation<AchievementClaimRewardServerData, AchievementClaimRewardPack> {
 public:
  Text Url() const override { return "/hero/claim_rank_rewards"; }
};
