/*
 * Answers "/main" with the player's `main` and hands out its news once. announce() puts a message
 * into `main.server_announce`, where a later message replaces one that the client hasn't fetched
 * yet. The request copies `main` into the answer, lets the additions extend the answer, and only
 * then clears the news.
 */
#include "game/player/clan.h"
#include "game/player/main_server_data.h"
#include "server/campaign.h"
#include "server/harbour.h"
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
}  // namespace

void announce(GameServer& server, const Text& keyword, const Text& value) {
  const auto& profile = *server.player.main.profile;
  auto news = server.player.main.server_announce = make<AnnounceData>();
  news->san_id = static_cast<int32_t>(server.now() / minuteSeconds);
  news->prf_id = profile.id;
  news->nick = profile.nick;
  news->skin = profile.skin;
  news->camp_level = profile.level;
  news->keyword = keyword;
  news->value = value;
}

ENDPOINT("/main", MainPost, MainPack) {
  auto& main = server.player.main;
  updateHero(*main.profile);
  main.campaign_data = config<Campaign>().chapter(main.profile->level);
  // Copying through JSON gives the answer its own clan object. Otherwise forgetNews() would also
  // zero the places in the answer.
  readData(writeJson(main), answer);
  for (const auto& addition : rules<MainAddition>()) addition.add(server, answer);
  forgetNews(main);
}

// announce KEYWORD [VALUE]
ORDER("announce") {
  auto keyword = words.next();
  announce(server, keyword, words.isOver() ? "1" : words.next());
}
