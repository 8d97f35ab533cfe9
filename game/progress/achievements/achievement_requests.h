// What the server is asked about achievements.
#pragma once
#include "game/config/files/achievements_setting_data.h"
#include "game/net/server_data.h"
#include "game/progress/progress_answers.h"

// `id`: another player; none for the player's own.
struct AchievementPost {
  RECORD(AchievementPost);
  FIELD(id, Text);
};

// How far a player is with the achievements that he has begun.
struct AchievementPack : ReceiveData {
  RECORD(AchievementPack, ReceiveData);
  FIELD(ach_data, List<Ptr<AchDatum>>);

  bool IsSavedAchDatum = true;             // no claim has changed it since it came

  void Init();
  bool TellsTheSame(const AchievementPack& other) const;
  int CountReached() const;                // goals, over all achievements
  Ptr<AchDatum> GetAchDataById(int id) const;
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
  FIELD(done, bool) = false;
};
// The coins and talent points of the ranks that were reached.
class AchievementClaimRewardServerData : public Mutation<AchievementClaimRewardServerData, AchievementClaimRewardPack> {
 public:
  Text Url() const override { return "/hero/claim_rank_rewards"; }
};
