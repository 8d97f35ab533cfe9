// The leaderboards of wins and stars.
#include "server/harbour.h"
#include "server/harbour/boards.h"

ENDPOINT("/tops", TopPost, TopPack) {
  answer = boardFor(server, post.key,
                    {{TopType::wins_day, Leaderboard::wins, Period::day},
                     {TopType::wins, Leaderboard::wins, Period::ever},
                     {TopType::stars_day, Leaderboard::stars, Period::day},
                     {TopType::stars, Leaderboard::stars, Period::ever}});
}
