// The leaderboards of won battles and of stars.
#include "server/common.h"
#include "server/common/leaderboards.h"

namespace {
struct TopsState {
  RECORD(TopsState);
  FIELD(has_looked, bool) = false;         // today the player has seen himself on the leaderboard
};
STATE(tops, TopsState);
}  // namespace

// Shows a red dot if the player is on today's leaderboard and hasn't looked at it yet.
FOR_MAIN(GameServer& server, MainPack& answer) {
  answer.my_top_place = placeNow(server, Leaderboard::wins, Period::day);

  bool isNew = answer.my_top_place > 0 && !server.player.state<TopsState>().has_looked;
  bool isOpen = server.player.level() >= global().tops_open_level;
  if (isNew && isOpen) answer.indicators.push_back("tops");
}

AT_END_OF(day, GameServer& server, int64_t ended) { server.player.state<TopsState>() = {}; }

ENDPOINT("/tops", GameServer& server, const TopPost& post, TopPack& answer) {
  // Opening the leaderboards hides today's red dot. But if the player isn't on the list yet, the dot must still
  // appear when he gets there.
  bool isListed = placeNow(server, Leaderboard::wins, Period::day) > 0;
  if (isListed) server.player.state<TopsState>().has_looked = true;

  answer = boardFor(server, post.key,
                    {{TopType::wins_day, Leaderboard::wins, Period::day},
                     {TopType::wins, Leaderboard::wins, Period::ever},
                     {TopType::stars_day, Leaderboard::stars, Period::day},
                     {TopType::stars, Leaderboard::stars, Period::ever}});
}
