// Leaderboards of players and of clans. Their rows are simulated: the scores of the others grow evenly through
// the period, and the player's own score is what he has really done, see feats.h. Somebody who plays as much as
// usual reaches about place 50, and a keen player one of the first three. When a period ends, the player gets the
// reward for his place, and the next "/main" tells him.
#pragma once
#include "game/pvp/tops/top_answers.h"
#include "server/common/time.h"

// What the leaderboards count. "Pulls" are spins of an event, and floors and stones are won in the tower.
ENUM(Leaderboard,
     // Leaderboards of players.
     wins, stars, arena, boxes, pulls, floors, stones,
     // Leaderboards of clans: the members' tokens, arena battles and tower stones, and the clan's
     // rating in duels.
     crew_tokens, crew_arena, crew_stones, duels);

// --- Lists for the client ---

// A leaderboard that a request can ask for, and the key by which it does.
struct BoardKey {
  TopType key;
  Leaderboard board;
  Period period;
};
// Answers a request for a leaderboard. `key` comes from the request, and `served` lists the leaderboards that it
// can ask for. Throws a Refusal for other keys.
TopPack boardFor(GameServer& server, const Text& key, const List<BoardKey>& served);

// Returns the leaderboard of the running period, for answers without a key. The caller sets `current_top`.
TopPack board(GameServer& server, Leaderboard board, Period period);

// Return the leaderboard as it was when the last period ended. `ownScore` is the player's or his clan's
// score then, which the caller must have kept. boardOfLastSeason also sets what the client needs for the
// key "season_prev".
TopPack boardOfLast(GameServer& server, Leaderboard board, Period period, int64_t ownScore);
TopPack boardOfLastSeason(GameServer& server, Leaderboard board, int64_t ownScore);

// --- Places and scores ---

// These functions return the place of the player, or of his clan if the leaderboard ranks clans. 0 means that he
// isn't on the list.
int placeNow(GameServer& server, Leaderboard board, Period period);
// Return the final place and the final score of a period that has ended. `ended` is its number, as
// AT_END_OF gets it.
int finalPlace(GameServer& server, Leaderboard board, Period period, int64_t ended);
int scoreAtEnd(GameServer& server, Leaderboard board, Period period, int64_t ended);

// Returns the score of a clan other than the player's.
int scoreOfClan(const Player& player, int clanId, Leaderboard board, Period period, int64_t moment);

// Returns the season's number as the players see it. `number` counts the seasons from 1970, as numberOf does.
int seasonNumber(int64_t number);
