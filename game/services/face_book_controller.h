// The social network's part in the game.
#pragma once
#include "engine/task/task.h"

class FaceBookController {
 public:
  // Ends when the network is ready, at once when it can't be.
  static Task<> InitializationTask();
};
