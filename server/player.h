// What the local server remembers of its player between runs.
#pragma once
#include "game/player/main_pack.h"

struct Player {
  RECORD(Player);
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
  FIELD(now, int64_t) = 0;                 // seconds since 1970: until when all this has been reckoned
  FIELD(last_item, int) = 0;               // the highest id given to an item so far
  FIELD(finished, List<Text>);             // activities on the map that he has won, by their unique id
  FIELD(main, MainPack);                   // the state as the client sees it
};

// Somebody who has just arrived in the harbour.
Player newPlayer();
// Somebody who has sailed here for weeks, with something of everything there is at his level.
Player seasonedPlayer(const Text& content);
