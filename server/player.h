// What the local server remembers of its player between runs.
#pragma once
#include "engine/core/type.h"

struct Player {
  RECORD(Player);
  FIELD(id, Text) = "1000001";
  FIELD(lang, Text) = "EN";
  FIELD(google_id, Text);
  FIELD(gamecenter_id, Text);
};
