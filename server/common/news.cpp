#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "server/campaign.h"
#include "server/common.h"
#include "server/common/other_players.h"
#include "server/hero.h"

namespace {
// Removes the news that the client has just received, so that it shows each only once.
void forgetNews(MainPack& main) {
  main.top_wins.clear();
  main.clan->top_tokens_week_place = 0;
  main.clan->top_arenawins_week_place = 0;
  main.clan->top_tower_stones_week_place = 0;
  main.last_arena_season = nullptr;
  main.duel_finished = make<DuelFinishedData>();
  main.duel_season_finished = nullptr;
  main.server_announce = nullptr;
  main.quests_open = false;
}

// Announces to the player what another player has done. `keyword` says what, for example "camp_level".
void announce(GameServer& server, const Profile& hero, const Text& keyword, const Text& value) {
  server.player.main.server_announce =
      make<AnnounceData>(AnnounceData{.san_id = static_cast<int32_t>(server.now() / minuteSeconds),
                                      .prf_id = hero.id,
                                      .nick = hero.nick,
                                      .keyword = keyword,
                                      .value = value,
                                      .skin = hero.skin,
                                      .camp_level = hero.level});
}
}  // namespace

// Announces every hour which level another player has reached. The player's own achievements aren't announced,
// because the client already shows them with his prizes.
AS_TIME_PASSES(GameServer& server, int64_t before, int64_t now) {
  int64_t hour = now / hourSeconds;
  bool isNewHour = hour != before / hourSeconds;
  bool isAnnouncing = server.player.main.server_announce != nullptr;
  if (!isNewHour || isAnnouncing) return;

  Dice dice(static_cast<uint64_t>(hour));
  int id = dice.pick(allOtherPlayers());
  auto other = heroOf(otherPlayer(id)).profile;
  announce(server, *other, "camp_level", std::to_string(other->level));
}

ENDPOINT("/main", GameServer& server, const MainPost& post, MainPack& answer) {
  auto& main = server.player.main;
  updateHero(*main.profile);
  main.campaign_data = config<Campaign>().chapter(main.profile->level);

  readData(writeJson(main), answer);       // a deep copy, so that the additions don't change the saved data
  for (const auto& addition : rules<MainAddition>()) addition.add(server, answer);

  forgetNews(main);
}

// The test order `announce KEYWORD [VALUE]` announces something that another player has done. The client ignores
// it if it has shown any announcement in the last half hour.
ORDER("announce", GameServer& server, OrderWords& words) {
  auto keyword = words.next();
  Text value = words.isOver() ? "1" : words.next();
  auto other = heroOf(otherPlayer(otherPlayerOfLevel(server.player.main.profile->level))).profile;
  announce(server, *other, keyword, value);
}
