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

// Every hour somebody else's feat goes round. The player's own don't: he knows them, and the screens of his prizes tell
// them better.
AS_TIME_PASSES {
  if (server.player.main.server_announce || before / hourSeconds == now / hourSeconds) return;
  auto other = heroOf(otherPlayer(Dice(static_cast<uint64_t>(now / hourSeconds)).pick(allOtherPlayers()))).profile;
  announce(server, *other, "camp_level", std::to_string(other->level));
}

ENDPOINT("/main", MainPost, MainPack) {
  auto& main = server.player.main;
  updateHero(*main.profile);
  main.campaign_data = config<Campaign>().chapter(main.profile->level);
  readData(writeJson(main), answer);
  for (const auto& addition : rules<MainAddition>()) addition.add(server, answer);
  forgetNews(main);
}

// announce KEYWORD [VALUE]: as if the player had done it, so that the client shows it however soon after the last one.
ORDER("announce") {
  auto keyword = words.next();
  announce(server, *server.player.main.profile, keyword, words.isOver() ? "1" : words.next());
}
