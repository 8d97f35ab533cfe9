// The requests of achievements and of the battle pass: the forms that are sent (…Post) and the server's answers
// (…Pack).
#pragma once
#include "game/net/receive_data.h"
#include "game/player/progress_data.h"

// --- Claiming the stars of one achievement, or of all. `info` contains the player's new stars and rank.

struct AchievementClaimStarPost {
  RECORD(AchievementClaimStarPost);
  FIELD(id, int32_t) = -1;                 // the id of the achievement
};
struct AchievementClaimStarPack : ReceiveData {
  RECORD(AchievementClaimStarPack, ReceiveData);
  FIELD(info, Ptr<AchInfo>) = make<AchInfo>();
};
struct AchievementClaimAllStarPack : ReceiveData {
  RECORD(AchievementClaimAllStarPack, ReceiveData);
  FIELD(info, Ptr<AchInfo>) = make<AchInfo>();
};

// --- Collecting the prizes of the battle pass, and buying its next level

struct BattlepassCollectPost {
  RECORD(BattlepassCollectPost);
  FIELD(level, int32_t) = -1;
  FIELD(type_, Text);                      // a BattlePassType name
};
struct BattlepassCollectPack : ReceiveData {
  RECORD(BattlepassCollectPack, ReceiveData);
  FIELD(prize_ret, List<Ptr<AwardItem>>);  // the prizes that the player gets
};
struct BattlepassCollectAllPack : ReceiveData {
  RECORD(BattlepassCollectAllPack, ReceiveData);
  FIELD(prize_ret, List<Ptr<AwardItem>>);  // the prizes that the player gets
};
struct BattlepassLevelBuyPack : ReceiveData {
  RECORD(BattlepassLevelBuyPack, ReceiveData);
  FIELD(ruby, uint64_t) = 0;               // the player's rubies after paying
  FIELD(new_level, int32_t) = 0;
  // The shop gives rewards for spent rubies. -1 means that the value hasn't changed.
  FIELD(rb_spent, int64_t) = -1;           // rubies spent towards the next reward
  FIELD(rb_stars, int64_t) = -1;           // stars that the player has earned by this, and can claim now
};
