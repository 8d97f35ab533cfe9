// What the server remembers of the crew's fort beyond what "/main" tells.
#pragma once
#include "engine/core/type.h"

struct FortState {
  RECORD(FortState);
  FIELD(last_built, Text);                 // the build that ended last: "gym_2"
};
