// Leaderboards of players and of clans. Their rows are simulated: the scores of the others grow evenly through the
// period, and the player's own score is what he has really done, see feats.h. Somebody who plays as much as usual
// reaches about place 50, and a keen player one of the first three. When a period ends, the player gets the reward
// for his place, and the next "/main" tells him.
#pragma once
#include "game/pvp/tops/top_answers.h"
#include "server/common/time.h"

// From `crew_tokens` on, the leaderboards rank clans.
ENUM(Leaderboard, wins, stars, arena, boxes, pulls, floors, stones, crew_tokens, crew_arena, crew_stones, duels);

// --- Lists for the client ---

// Returns the leaderboard of the running period. The caller sets `current_top`.
TopPack board(GameServer& server, Leaderboard board, Period period);

// Returns the leaderboard for a request's `key`, and sets `current_top`. `served` lists the keys that the request
// accepts; other keys are refused.
struct BoardKey {
  TopType key;
  Leaderboard board;
  Period period;
};
TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served);

// Return the leaderboard as it was when the last period ended. `ownScore` is the player's or his clan's score then,
// which the caller must have kept. boardOfLastSeason also sets what the client needs for the key "season_prev".
TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore);
TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore);

// --- Places and scores ---

// These functions return the place of the player, or of his clan if the leaderboard ranks clans. 0 means that he
// isn't on the list.
int placeNow(GameServer& server, Leaderboard board, Period period);
// For AT_END_OF: the place, and the score, when the period with the number `ended` ended.
int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended);

// Returns the score of a clan other than the player's.
int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment);

// Returns the season's number as the players see it. `number` counts the seasons from 1970, as numberOf does.
int seasonNumber(int64_t number);
