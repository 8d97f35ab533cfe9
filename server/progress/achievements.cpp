// Achievements read the player's feats; only how many of their goals he has claimed is kept. Stars raise his rank, and
// every rank puts coins and a talent point by.
#include "server/progress/achievements.h"
#include "game/config/files/map_setting_data.h"
#include "game/core/find.h"
#include "game/progress/achievements/achievement_requests.h"
#include "server/campaign.h"
#include "server/common.h"
#include "server/common/other_players.h"

namespace {
constexpr uint64_t talentsByRank = 1;
constexpr double levelOfAllGoals = 70;     // about there a made-up player has reached them all

struct Claimed {
  RECORD(Claimed);
  FIELD(id, int) = 0;
  FIELD(goals, int) = 0;
};
DESCRIBE(Claimed);

struct AchievementsState {
  RECORD(AchievementsState);
  FIELD(claimed, List<Ptr<Claimed>>);
};
STATE(achievements, AchievementsState);

const AchievementsSettingData& table() { return config<AchievementsSettingData>(); }

// One entry for each achievement that has been begun.
List<Ptr<AchDatum>> begun(const std::function<uint64_t(const Achievement&)>& countOf) {
  List<Ptr<AchDatum>> data;
  for (const auto& achievement : table().achievements) {
    uint64_t counted = achievement->IsReady() ? countOf(*achievement) : 0;
    if (counted == 0) continue;
    auto datum = data.emplace_back(make<AchDatum>());
    datum->ach_id = achievement->id;
    datum->progress = static_cast<int>(std::min<uint64_t>(counted, achievement->GetLimit(achievement->GetCount())));
    while (datum->iteration < achievement->GetCount() && datum->progress >= achievement->GetLimit(datum->iteration))
      ++datum->iteration;
  }
  return data;
}

List<Ptr<AchDatum>> achievementsOf(const Player& player) {
  auto data = begun(
      [&](const Achievement& achievement) { return tally(player, enumOf<Feat>(achievement.feat), Period::ever); });
  for (const auto& datum : data) {
    auto claimed = FindFirst(player.state<AchievementsState>().claimed, &Claimed::id, datum->ach_id);
    for (int goal = claimed ? claimed->goals : 0; goal < datum->iteration; ++goal)
      datum->stars += table().GetById(datum->ach_id)->GetStar(goal);
  }
  return data;
}

List<Ptr<AchDatum>> achievementsOf(const OtherPlayer& otherPlayer) {
  Dice dice(static_cast<uint64_t>(otherPlayer.id));
  return begun([&](const Achievement& achievement) {
    return static_cast<uint64_t>(achievement.GetLimit(achievement.GetCount()) * 2 * dice.share() * otherPlayer.level /
                                 levelOfAllGoals);
  });
}

void raiseRank(AchInfo& info) {
  for (;;) {
    auto [earned, needed] = table().GetRankProgress(info.rank, info.stars);
    if (needed <= 0 || earned < needed) return;
    info.claim_coins += table().GetAchRank(++info.rank)->Coins(info.win_coins);
    info.claim_tal_pts += talentsByRank;
  }
}

// The stars of one achievement, or of all. Refused when none wait.
Ptr<AchInfo> claim(GameServer& server, std::optional<int> id) {
  auto& claims = server.player.state<AchievementsState>().claimed;
  int stars = 0;
  for (const auto& datum : achievementsOf(server.player)) {
    if (datum->stars == 0 || (id && *id != datum->ach_id)) continue;
    stars += datum->stars;
    std::erase_if(claims, [&](const auto& claimed) { return claimed->id == datum->ach_id; });
    claims.push_back(make<Claimed>(Claimed{.id = datum->ach_id, .goals = datum->iteration}));
  }
  if (stars == 0) throw Refusal("nothing_to_claim");
  giveStars(server, static_cast<uint64_t>(stars));
  return server.player.main.ach_info;
}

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

// Stars, and what the hero is and holds, count however he came by them.
AS_TIME_PASSES {
  const auto& main = server.player.main;
  const auto& hero = *main.profile;
  main.ach_info->win_coins = coinsOfWin(hero.level);
  raiseRank(*main.ach_info);
  reach(server, Feat::chapter, static_cast<uint64_t>((hero.level - 1) / config<Campaign>().chapter(1)->StepCount()));
  reach(server, Feat::windmill, placesWon(main, MapType::baza));
  reach(server, Feat::rematch, placesWon(main, MapType::boss));
  reach(server, Feat::crew_joined, main.HasClan());
  reach(server, Feat::health_level, StringExtensions::ToUlong(hero.health_level));
  reach(server, Feat::damage_level, StringExtensions::ToUlong(hero.damage_level));
  reach(server, Feat::talent_points, hero.tal_used_pts);
  reach(server, Feat::gloves, std::ranges::count_if(main.gloves, [](const auto& pair) { return pair->lvl > 0; }));
  reach(server, Feat::legendary_gadgets, std::ranges::count_if(main.gadgets, [](const auto& gadget) {
          return gadget->RarityType() == RarityType::legendary;
        }));
}

FOR_MAIN {
  bool hasStars = std::ranges::any_of(achievementsOf(server.player), &AchDatum::IsAward);
  if (hasStars || hasRankReward(*server.player.main.ach_info)) answer.indicators.push_back("achievements");
}

ENDPOINT("/hero/achievements", AchievementPost, AchievementPack) {
  bool isOwn = post.id.empty() || post.id == server.player.main.profile->id;
  answer.ach_data =
      isOwn ? achievementsOf(server.player) : achievementsOf(otherPlayer(StringExtensions::ToInt(post.id)));
}

ENDPOINT("/hero/claim_ach_stars", AchievementClaimStarPost, AchievementClaimStarPack) {
  answer.info = claim(server, post.id);
}

ENDPOINT("/hero/claim_all_ach_stars", NoForm, AchievementClaimAllStarPack) {
  answer.info = claim(server, std::nullopt);
}

ENDPOINT("/hero/claim_rank_rewards", NoForm, AchievementClaimRewardPack) {
  auto& info = *server.player.main.ach_info;
  answer.done = hasRankReward(info);
  stock(server.player, ResourceType::coins) += std::exchange(info.claim_coins, 0);
  stock(server.player, ResourceType::talents) += std::exchange(info.claim_tal_pts, 0);
}
