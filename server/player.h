// What the local server remembers of its player between runs.
#pragma once
#include "game/net/main_pack.h"

struct Player {
  RECORD(Player);
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
  FIELD(day, int64_t) = 0;                 // since 1970; daily counters belong to it
  FIELD(main, MainPack);                   // the state as the client sees it
};

// Somebody who has just arrived in the harbour.
Player newPlayer();
