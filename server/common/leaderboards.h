// Leaderboards. The others' scores grow through the period; the player's is his tally. A day of ordinary play reaches
// the first 50, a keen one the podium. Places are rewarded when their period ends, and told as news.
#pragma once
#include "game/pvp/tops/top_answers.h"
#include "server/common/time.h"

// From `crew_tokens` on, clans are ranked.
ENUM(Leaderboard, wins, stars, arena, boxes, pulls, floors, stones, crew_tokens, crew_arena, crew_stones, duels);

// For every "…/tops"; `current_top` is the caller's to set.
TopPack board(GameServer& server, Leaderboard board, Period period);
// The same by the form's `key`, which must be one of those that the path serves.
struct BoardKey {
  TopType key;
  Leaderboard board;
  Period period;
};
TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served);
// As the last such period has ended, in which the player or his clan had `ownScore`; and the same as "season_prev".
TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore);
TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore);
// Where the player or his clan stands; 0: not on the list.
int placeNow(GameServer& server, Leaderboard board, Period period);
// For a turnover: where the player or his clan stood when that period ended. 0: not on the list.
int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment);  // not his own

// As players count the seasons; the server's clock counts them from 1970.
int seasonNumber(int64_t number);
