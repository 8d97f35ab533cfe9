#include "engine/core/clock.h"
#include "server/campaign.h"
#include "server/game_server.h"
#include "server/hero.h"

DESCRIBE(Player);

namespace {
constexpr int64_t daySeconds = 24 * 60 * 60;
constexpr int energyLimit = 30;
constexpr float energySeconds = 8 * 60;
constexpr int questsLevel = 4;
constexpr uint64_t firstCoins = 100, firstRubies = 50;

struct MainPost {
  RECORD(MainPost);
  FIELD(login, int) = 0;
};
DESCRIBE(MainPost);

// Parts of the state that are only there when there is something to tell.
constexpr std::string_view occasional[] = {"campaign_data", "premium", "last_arena_season", "server_announce", "duel_season_finished"};

void fillAbsentParts(MainPack& main) {
  eachField(typeOf<MainPack>(), &main, [](const Field& field, void* owner) {
    const auto& type = field.type();
    if (type.kind != Type::maybe || type.get(field.in(owner))) return;
    if (std::find(std::begin(occasional), std::end(occasional), field.name) == std::end(occasional)) type.fill(field.in(owner));
  });
}

void beginDay(Player& player, int64_t day) {
  if (std::exchange(player.day, day) == day) return;
  auto& profile = *player.main.profile;
  profile.ads_revive_day_cnt = profile.ads_upgrade_damage_cnt = profile.ads_upgrade_health_cnt = profile.airstrike_day_cnt = 0;
  player.main.energy->ads_cnt = 0;
  player.main.quests_open = profile.level >= questsLevel;
}

void regenerate(EnergyData& energy, uint64_t now) {
  auto limit = static_cast<float>(energy.limit);
  if (energy.count < limit) energy.count = std::min(limit, energy.count + static_cast<float>(now - energy.stamp) / energySeconds);
  energy.stamp = energy.now = now;
}
}  // namespace

Player newPlayer() {
  Player player;
  fillAbsentParts(player.main);
  auto& profile = *player.main.profile;
  profile.id = "1000001";
  profile.id_enc = "KITE-1";
  profile.nick = "Brave Hero";
  profile.lang = "EN";
  profile.level = 1;
  profile.health_level = profile.damage_level = "1";
  profile.coins = firstCoins;
  profile.ruby = firstRubies;
  profile.skin = "male";
  player.main.skins = "male,female";
  player.main.energy->limit = energyLimit;
  player.main.energy->count = energyLimit;
  player.main.energy->stamp = static_cast<uint64_t>(gameClock.wall());
  updateHero(profile);
  return player;
}

ENDPOINT("/main", MainPost, MainPack) {
  auto now = static_cast<int64_t>(gameClock.wall());
  auto& main = server.player.main;
  auto& profile = *main.profile;
  beginDay(server.player, now / daySeconds);
  regenerate(*main.energy, static_cast<uint64_t>(now));
  updateHero(profile);
  profile.now_stamp = main.server_time = now;
  profile.ads_exp = static_cast<int32_t>(daySeconds - now % daySeconds);
  main.campaign_data = Campaign(server.contentFolder()).chapter(profile.level);
  readData(writeJson(main), answer);
  main.quests_open = false;                        // told once a day
}
