#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "server/campaign.h"
#include "server/common.h"
#include "server/common/other_players.h"
#include "server/hero.h"

namespace {
void forgetNews(MainPack& main) {
  main.top_wins.clear();
  main.clan->top_tokens_week_place = main.clan->top_arenawins_week_place = main.clan->top_tower_stones_week_place = 0;
  main.last_arena_season = nullptr;
  main.duel_finished = make<DuelFinishedData>();
  main.duel_season_finished = nullptr;
  main.server_announce = nullptr;
  main.quests_open = false;
}

void announceOf(GameServer& server, const Profile& hero, const Text& keyword, const Text& value) {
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

void announce(GameServer& server, const Text& keyword, const Text& value) {
  announceOf(server, *server.player.main.profile, keyword, value);
}

// Unless the player has one of his own, somebody else's feat goes round every hour.
AS_TIME_PASSES {
  if (server.player.main.server_announce || before / hourSeconds == now / hourSeconds) return;
  auto other = heroOf(otherPlayer(Dice(static_cast<uint64_t>(now / hourSeconds)).pick(allOtherPlayers()))).profile;
  announceOf(server, *other, "camp_level", std::to_string(other->level));
}

ENDPOINT("/main", MainPost, MainPack) {
  auto& main = server.player.main;
  updateHero(*main.profile);
  main.campaign_data = config<Campaign>().chapter(main.profile->level);
  readData(writeJson(main), answer);
  for (const auto& addition : rules<MainAddition>()) addition.add(server, answer);
  forgetNews(main);
}

// announce KEYWORD [VALUE]
ORDER("announce") {
  auto keyword = words.next();
  announce(server, keyword, words.isOver() ? "1" : words.next());
}
