// An achievement has several goals, and each goal brings stars. The progress follows from what the player has done
// (feats.h), so only the claimed goals are saved. Stars raise the player's rank. Each rank brings coins and a
// talent point, which the player can claim.
#include "server/progress/achievements.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/find.h"
#include "game/progress/achievements/achievement_requests.h"
#include "server/campaign.h"
#include "server/common.h"
#include "server/common/other_players.h"

namespace {
constexpr uint64_t talentPointsPerRank = 1;

// The progress of simulated players is made up from their level and their luck. The luck is a random factor from
// 0.4 to 2, which differs for each achievement. With the luck 1, a player reaches the last goal at this level.
constexpr double levelOfAllGoals = 70;
constexpr double leastLuck = 0.4;  // nobody has played for long without any progress
constexpr double luckSpread = 1.6;

struct Claimed {
  RECORD(Claimed);
  FIELD(id, int) = 0;     // the id of the achievement
  FIELD(goals, int) = 0;  // how many of its goals the player has claimed
};
DESCRIBE(Claimed);

struct AchievementsState {
  RECORD(AchievementsState);
  FIELD(claimed, List<Ptr<Claimed>>);
};
STATE(achievements, AchievementsState);

const AchievementsSettingData& settings() { return config<AchievementsSettingData>(); }

// Returns the number that the last goal asks for, for example 50 won battles.
int lastLimitOf(const Achievement& achievement) { return achievement.GetLimit(achievement.GetCount() - 1); }

// Returns how many goals of an achievement are reached with this progress.
int goalsReached(const Achievement& achievement, int progress) {
  int goals = 0;
  while (goals < achievement.GetCount() && progress >= achievement.GetLimit(goals)) ++goals;
  return goals;
}

// Returns the data of all achievements in which somebody has made progress. countOf(achievement) returns how far
// he has come.
List<Ptr<AchDatum>> achievementsBy(const std::function<uint64_t(const Achievement&)>& countOf) {
  List<Ptr<AchDatum>> data;
  for (const auto& achievement : settings().achievements) {
    bool isInGame = achievement->IsReady();
    if (!isInGame) continue;

    uint64_t counted = countOf(*achievement);
    if (counted == 0) continue;

    auto datum = data.emplace_back(make<AchDatum>());
    datum->ach_id = achievement->id;
    datum->progress = static_cast<int>(std::min<uint64_t>(counted, lastLimitOf(*achievement)));
    datum->iteration = goalsReached(*achievement, datum->progress);
  }
  return data;
}

// Returns the stars for the reached goals of an achievement, beginning with the goal `firstGoal`.
int starsOfReachedGoals(const AchDatum& datum, int firstGoal) {
  const auto& achievement = *settings().GetById(datum.ach_id);
  int reachedGoals = datum.iteration;

  int stars = 0;
  for (int goal = firstGoal; goal < reachedGoals; ++goal) stars += achievement.GetStar(goal);
  return stars;
}

// Returns the stars of the reached goals that the player hasn't claimed yet.
int unclaimedStars(const Player& player, const AchDatum& datum) {
  auto claimed = FindFirst(player.state<AchievementsState>().claimed, &Claimed::id, datum.ach_id);
  int firstUnclaimed = claimed ? claimed->goals : 0;
  return starsOfReachedGoals(datum, firstUnclaimed);
}

// Returns the player's achievements with the stars that he can claim.
List<Ptr<AchDatum>> achievementsOf(const Player& player) {
  auto data = achievementsBy(
      [&](const Achievement& achievement) { return tally(player, enumOf<Feat>(achievement.feat), Period::ever); });
  for (const auto& datum : data) datum->stars = unclaimedStars(player, *datum);
  return data;
}

// Returns the counts that can be read from a hero's data, such as the level of his damage.
std::map<Feat, uint64_t> featsOfHero(const MainPack& main) {
  const auto& hero = *main.profile;
  int stagesPerChapter = config<Campaign>().chapter(1)->StepCount();
  int wonStages = hero.level - 1;          // each won stage raises the level by one
  auto isOwned = [](const auto& gloves) { return gloves->lvl > 0; };
  auto isLegendary = [](const auto& gadget) { return gadget->RarityType() == RarityType::legendary; };
  return {
      {Feat::chapter, wonStages / stagesPerChapter},
      {Feat::health_level, StringExtensions::ToUlong(hero.health_level)},
      {Feat::damage_level, StringExtensions::ToUlong(hero.damage_level)},
      {Feat::talent_points, hero.tal_used_pts},
      {Feat::gloves, std::ranges::count_if(main.gloves, isOwned)},
      {Feat::legendary_gadgets, std::ranges::count_if(main.gadgets, isLegendary)},
  };
}

// Returns the achievements of a simulated player. Some follow from his hero's data. All others are made up from
// his level and his luck.
List<Ptr<AchDatum>> achievementsOf(const OtherPlayer& otherPlayer) {
  auto shownFeats = featsOfHero(heroOf(otherPlayer));
  Dice dice(static_cast<uint64_t>(otherPlayer.id));
  return achievementsBy([&](const Achievement& achievement) {
    // Draws the luck even if it isn't needed. Otherwise, all later achievements would get another luck.
    double luck = leastLuck + luckSpread * dice.share();

    auto shown = shownFeats.find(enumOf<Feat>(achievement.feat));
    if (shown != shownFeats.end()) return shown->second;
    return static_cast<uint64_t>(lastLimitOf(achievement) * luck * otherPlayer.level / levelOfAllGoals);
  });
}

bool hasStarsForNextRank(const AchInfo& info) {
  auto [earned, needed] = settings().GetRankProgress(info.rank, info.stars);
  bool hasNextRank = needed > 0;
  return hasNextRank && earned >= needed;
}

// Raises the player's rank as long as his stars are enough for the next one.
void raiseRank(AchInfo& info) {
  while (hasStarsForNextRank(info)) {
    ++info.rank;

    // The coins for a rank are a multiple of `win_coins`, the coins for a won battle.
    info.claim_coins += settings().GetAchRank(info.rank)->Coins(info.win_coins);
    info.claim_tal_pts += talentPointsPerRank;
  }
}

// Remembers that the player has claimed the stars for all goals that he has reached in this achievement.
void markAsClaimed(Player& player, const AchDatum& datum) {
  auto& claims = player.state<AchievementsState>().claimed;
  std::erase_if(claims, [&](const auto& old) { return old->id == datum.ach_id; });
  claims.push_back(make<Claimed>(Claimed{.id = datum.ach_id, .goals = datum.iteration}));
}

// Gives the player the unclaimed stars of one achievement, or of all if `id` is empty. Throws a Refusal if there
// are none.
Ptr<AchInfo> claimStars(GameServer& server, std::optional<int> id) {
  int stars = 0;
  for (const auto& datum : achievementsOf(server.player)) {
    bool isWanted = !id || *id == datum->ach_id;
    bool hasUnclaimedStars = datum->stars != 0;
    if (!isWanted || !hasUnclaimedStars) continue;

    stars += datum->stars;
    markAsClaimed(server.player, *datum);
  }
  if (stars == 0) throw Refusal("nothing_to_claim");

  giveStars(server, static_cast<uint64_t>(stars));         // updates `ach_info`
  return server.player.main.ach_info;
}

// Returns how many places of this type the player has won on the map.
uint64_t placesWon(const MainPack& main, MapType type) {
  auto isOfType = [type](const auto& held) {
    return config<MapSettingData>().GetById(held->glo_id)->MapType() == type;
  };
  return static_cast<uint64_t>(std::ranges::count_if(main.gm_data, isOfType));
}

bool hasRankReward(const AchInfo& info) { return info.claim_coins > 0 || info.claim_tal_pts > 0; }
}  // namespace

void giveStars(GameServer& server, uint64_t stars) {
  give(server, "star:" + std::to_string(stars));
  raiseRank(*server.player.main.ach_info);
}

AchInfo achievementRankOf(const OtherPlayer& otherPlayer) {
  AchInfo info;
  for (const auto& datum : achievementsOf(otherPlayer)) info.stars += starsOfReachedGoals(*datum, /*firstGoal=*/0);
  raiseRank(info);

  // raiseRank() has also added rewards to claim, but a simulated player doesn't claim anything.
  info.claim_coins = 0;
  info.claim_tal_pts = 0;
  return info;
}

// Some counts, such as Feat::talent_points, are values that many features change. Instead of counting each change,
// this rule reads the values from the player's data before each request.
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  const auto& main = server.player.main;
  const auto& hero = *main.profile;
  main.ach_info->win_coins = coinsOfWin(hero.level);
  raiseRank(*main.ach_info);

  for (auto [feat, best] : featsOfHero(main)) reach(server, feat, best);
  reach(server, Feat::windmill, placesWon(main, MapType::baza));
  reach(server, Feat::rematch, placesWon(main, MapType::boss));
  reach(server, Feat::crew_joined, main.HasClan());
}

FOR_MAIN(GameServer& server, MainPack& answer) {
  bool hasStars = std::ranges::any_of(achievementsOf(server.player), &AchDatum::IsAward);
  if (hasStars || hasRankReward(*server.player.main.ach_info)) answer.indicators.push_back("achievements");
}

ENDPOINT("/hero/achievements", GameServer& server, const AchievementPost& post, AchievementPack& answer) {
  bool isOwn = post.id.empty() || post.id == server.player.main.profile->id;
  answer.ach_data =
      isOwn ? achievementsOf(server.player) : achievementsOf(otherPlayer(StringExtensions::ToInt(post.id)));
}

ENDPOINT("/hero/claim_ach_stars", GameServer& server, const AchievementClaimStarPost& post,
         AchievementClaimStarPack& answer) {
  answer.info = claimStars(server, post.id);
}

ENDPOINT("/hero/claim_all_ach_stars", GameServer& server, const NoForm&, AchievementClaimAllStarPack& answer) {
  answer.info = claimStars(server, std::nullopt);
}

ENDPOINT("/hero/claim_rank_rewards", GameServer& server, const NoForm&, AchievementClaimRewardPack& answer) {
  auto& info = *server.player.main.ach_info;
  answer.done = hasRankReward(info);
  stock(server.player, ResourceType::coins) += std::exchange(info.claim_coins, 0);
  stock(server.player, ResourceType::talents) += std::exchange(info.claim_tal_pts, 0);
}
