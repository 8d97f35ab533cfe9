// Starts the connection to the social network.
#pragma once
#include "engine/task/task.h"

class FaceBookController {
 public:
  // Returns when the connection to the social network is ready or has failed. A failure is only logged.
  static Task<> InitializationTask();
};
